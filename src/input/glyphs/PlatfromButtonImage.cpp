/*
 * Keeps an image in step with the controls: the picture is set once at the start and again at each
 * `ControlsUpdated`.
 */
#include "input/glyphs/PlatfromButtonImage.h"

#include "core/EventManager.h"
#include "core/M.h"
#include "engine/data/Class.h"
#include "engine/widgets/Image.h"
#include "input/glyphs/PlatformImageGetter.h"

template class Registered<PlatfromButtonImage>;

void PlatfromButtonImage::Describe(Class<PlatfromButtonImage>& table) { table.Field<&PlatfromButtonImage::button>(); }

void PlatfromButtonImage::Init() {
    DisplayImage();
    M::EM()->ControlsUpdated.Subscribe(this, &PlatfromButtonImage::DisplayImage);
}

void PlatfromButtonImage::DisplayImage() {
    Image& picture = *Ref<Image>(object->Get<Image>());
    // No player is named, so the picture is that of player 0.
    picture.sprite = PlatformImageGetter::SpriteFor(button);
    object->SetActive(picture.sprite != nullptr);
}
