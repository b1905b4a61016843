#include "input/PlatfromButtonImage.h"

#include "core/EventManager.h"
#include "core/M.h"
#include "core/config/ConfigManager.h"
#include "engine/data/Class.h"
#include "engine/widgets/Image.h"
#include "input/PlatformImageGetter.h"

template class Registered<PlatfromButtonImage>;

void PlatfromButtonImage::Describe(Class<PlatfromButtonImage>& table) {
    table.Field("button", &PlatfromButtonImage::button);
}

void PlatfromButtonImage::Init() {
    DisplayImage();
    M::EM()->ControlsUpdated.Subscribe(this, &PlatfromButtonImage::DisplayImage);
}

void PlatfromButtonImage::DisplayImage() {
    const PlatformImageGetter* const getter = M::CFG() ? M::CFG()->platformImageGetter.Get() : nullptr;
    const Ref<Image> image = object->Get<Image>();
    image->sprite = getter ? getter->GetSprite(button) : nullptr;
    object->SetActive(image->sprite != nullptr);
}
