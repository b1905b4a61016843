#pragma once

#include "engine/scene/Object.h"

// A lamp on the quay. It burns once the selected player has completed the level whose story lights it.
class EpisodeLamp : public Component {
public:
    std::string level;
    std::vector<Ref<Object>> lights;  // active while it burns

    static void Describe(Class<EpisodeLamp>& table);

protected:
    void OnCreated() override;
    void OnEnabled() override { Refresh(); }

private:
    void Refresh();
};
