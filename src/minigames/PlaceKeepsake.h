#pragma once

#include <map>

#include "engine/resources/Resources.h"
#include "engine/scene/Component.h"

class Sprite;

// Gives the image on its object, at the start of every minigame, a picture that belongs to the level's place.
class PlaceKeepsake : public Component {
public:
    std::map<std::string, Asset<Sprite>> pictures;  // by the place's number

    static void Describe(Class<PlaceKeepsake>& table);

protected:
    void OnCreated() override;

private:
    void ChoosePicture() const;
};
