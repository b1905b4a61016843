#include "minigames/PlaceKeepsake.h"

#include "core/C.h"
#include "core/EventManager.h"
#include "core/M.h"
#include "engine/data/Class.h"
#include "engine/widgets/Image.h"
#include "level/LevelManager.h"

template class Registered<PlaceKeepsake>;

void PlaceKeepsake::Describe(Class<PlaceKeepsake>& table) { table.Field<&PlaceKeepsake::pictures>(); }

void PlaceKeepsake::OnCreated() { M::EM()->MinigameStarted.Subscribe(this, &PlaceKeepsake::ChoosePicture); }

void PlaceKeepsake::ChoosePicture() const {
    const Ref<Image> image = object->Get<Image>();
    const auto picture = pictures.find(C::GetLocationNumber(M::LM()->levelId));
    image->SetEnabled(picture != pictures.end());
    if (picture != pictures.end()) image->sprite = picture->second;
}
