/*
 * Declares an event hub whose public members come largely from a table: the table is included
 * inside the class while a macro turns each entry into an event and a method that raises it.
 * Listeners subscribe to the event itself, and the code that has news calls the raiser, which
 * hands its arguments on to `Raise`. One event is static and stands outside the table.
 */
#pragma once

#include <array>
#include <string>

#include "core/ContentType.h"
#include "engine/base/Event.h"
#include "engine/scene/Component.h"
#include "level/TimelineType.h"

class Achievement;
class Actor;
class Bubble;
class BubbleSpeaker;
class Button;
class CheckoutRegister;
class ClickableActor;
class Collectible;
class Critter;
class Customer;
class HiddenObject;
class Item;
class ItemCooker;
class LocationMarker;
class Menu;
class MenuBackground;
class Minigame;
class Operative;
class OperativeTarget;
class Order;
class OrderTarget;
class OrderTargetSimple;
class OrderTargetVariantSwitch;
class OrderTerminal;
class PathTarget;
class PathWalker;
class Popup;
class ProgressPoint;
class SelectableMap;
class ServicePoint;
class SideObjective;
class Stageable;
class Stocker;
class Timeline;
class TimelineEvent;
struct CookerRecipe;
struct DateTime;
struct SkeletonEntry;
enum class BonusType;
enum class CookerState;
enum class DownloadType;
enum class InteractionType;
namespace C {
enum class SupportedLanguages;
}
namespace Root {
class Button;
}

// The hub through which components talk sideways; `EventTable.h` lists its events.
//     M::EM()->CustomerPaid.Subscribe(this, &Tips::Count);
//     M::EM()->OnCustomerPaid(guest);
class EventManager : public Component {
    // Only its return type is used, inside `decltype`, so it needs no body. It turns a parameter
    // list into an event type: `void (*)(int, float)` gives `Event<int, float>`, and an empty list
    // gives `Event<>`. It must stand above the table, whose members name it.
    template <class... Args>
    static Event<Args...> EventFor(void (*)(Args...));

public:
    EventManager();
    ~EventManager() override;

    // The gameplay log: EventManager.Log.cpp. `Init` subscribes it to most events.
    void Init();
    static void LogRootEvent(std::string_view message, std::string_view paramsNames,
                             const std::vector<std::string>& values);
    static void LogDefaultEvent(std::string_view message, std::string_view paramsNames,
                                const std::vector<std::string>& values);
    static void LogGameplayEvent(std::string_view message, std::string_view paramsNames,
                                 const std::vector<std::string>& values);

// The raiser passes its arguments on as named values and doesn't forward them, so a temporary is
// not moved from on the way. Being const, it can be called through a const hub.
#define EVENT(name, raiser, ...)                                    \
    decltype(EventFor(std::declval<void (*)(__VA_ARGS__)>())) name; \
    void raiser(auto&&... arguments) const { name.Raise(arguments...); }
#include "core/EventTable.h"
#undef EVENT

    // Belongs to the class, so that it outlives any hub.
    static Event<> UISkinChanged;
    static void OnUISkinChanged() { UISkinChanged.Raise(); }
};
