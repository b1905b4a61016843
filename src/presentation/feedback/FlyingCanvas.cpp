#include "presentation/feedback/FlyingCanvas.h"

#include "engine/data/Class.h"
#include "engine/tweens/Tweens.h"
#include "engine/widgets/Image.h"

template class Registered<FlyingCanvas>;

void FlyingCanvas::FlyItem(const Object& flyingTemplate, Flight flight) {
    const Ref<Object> copy = flyingTemplate.Copy(object);
    copy->SetActive(true);
    copy->SetPosition(flight.from);
    if (Image* const image = copy->FindBelow<Image>(); image && flight.sprite) {
        image->sprite = flight.sprite;
        if (flight.scaleImage) image->SetNativeSize();
    }
    const auto arrive = [copy, onArrival = std::move(flight.onArrival)] {
        copy->Destroy();
        if (onArrival) onArrival();
    };
    Tweens::Move(copy, flight.to, {.ease = Ease::Linear, .realTime = true, .onEnd = arrive});
}
