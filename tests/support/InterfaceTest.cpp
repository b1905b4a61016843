/*
 * Works the interface as a player would: scripted clicks and key strikes go in, and the game is
 * then stepped so that they can take effect. Objects for a test are written as a template file,
 * loaded and copied into the running scene.
 */
#include "support/InterfaceTest.h"

#include "engine/scene/Template.h"
#include "engine/widgets/Canvas.h"

void InterfaceTest::StartAtRest(std::string_view edition) {
    StartGame(edition);
    M::UI()->CloseOpenPopups();
    Settle();
}

void InterfaceTest::AddTo(std::string_view parent, std::string_view objects) {
    // The counter gives each call a path of its own, "Added1" and then "Added2".
    const std::string path = Concat("Added", ++_additions);
    WriteContent(Concat("resources/", path, ".template.json"), Concat(R"({"children": [)", objects, "]}"));
    const auto added = Resources::Load<Template>(path);
    for (const Object* child : added->Root()->Children()) child->Copy(&At(parent));
    Step();
}

Popup& InterfaceTest::AddPopup(std::string_view name, std::string_view fields) {
    AddTo("Interface/Popups",
          Concat(R"({"name": ")", name, R"(", "from": "UI/Looks/Popup", "Popup": {"closeButton": ["Close"], )", fields,
                 "}}"));
    auto& popup = At<Popup>(Concat("Popups/", name));
    popup.Init();
    return popup;
}

// Other popups may have a button of that name, too.
void InterfaceTest::Tap(std::string_view path) {
    // An object whose canvas is shown comes first; only without one does the click go to what `At`
    // finds.
    const Object* const shown = Scenes::FindFirst([&](const Object& object) {
        const Canvas* const canvas = Canvas::Of(object);
        return object.PathEndsWith(path) && canvas && canvas->IsShown();
    });
    ScriptedDevice::Click(Canvas::ScreenRect(shown ? *shown : At(path)).Center());
    Step(3);
}

void InterfaceTest::TapAndSettle(std::string_view path) {
    Tap(path);
    Settle();
}

void InterfaceTest::Strike(Key key) {
    ScriptedDevice::Strike(key);
    Step(2);
}
