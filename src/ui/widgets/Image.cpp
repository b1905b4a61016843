/*
 * Applies a skin's record, then disables an image that has no sprite.
 */
#include "ui/widgets/Image.h"

#include "engine/data/Class.h"
#include "ui/skins/Skins.h"

template class Registered<Root::Image>;

void Root::Image::UISkin(const ImageSkin& skin) {
    skin.ApplyTo(*this);
    if (!sprite) SetEnabled(false);
}
