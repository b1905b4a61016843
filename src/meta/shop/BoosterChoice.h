#pragma once

#include <string>

#include "engine/base/Event.h"
#include "engine/scene/Component.h"

class BoosterObject;
struct BoosterData;
namespace Root {
class Text;
}

// A row of boosters, of which the player may choose one that they own. One that they lack is offered for sale.
class BoosterChoice : public Component {
public:
    void Show(std::string_view levelType);  // with nothing chosen
    void Refresh();                         // the counts

    const BoosterData* Chosen() const { return _chosen; }  // may be none
    bool IsEmpty() const { return _buttons.empty(); }

    Event<> changed;

    Ref<Object> boosterIconTemplate, boostersLayout;
    Ref<Root::Text> boosterName, boosterDescription;

    static void Describe(Class<BoosterChoice>& table);

private:
    void AddButton(const BoosterData& booster);
    void OnBoosterClicked(const BoosterData& booster);
    void Choose(const BoosterData* booster);

    std::vector<Ref<BoosterObject>> _buttons;
    const BoosterData* _chosen = nullptr;
    bool _anyUnlocked = false;
};
