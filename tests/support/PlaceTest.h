#pragma once

#include "core/EventManager.h"
#include "level/LevelManager.h"
#include "level/MinigameTimeManagement.h"
#include "support/GameTest.h"

class Customer;
class Operative;

// Plays level 9_1 in the yard, a small place with worksheets and numbers of its own: `tests/content/yard`. It has a
// door, the tables "Table1" (one seat) and "Table2" (two), the till "Till" with two lines, the makers "Tea" (10 points)
// and "Bun" (15), and spawn points for Mara, Odo, Pia and Fisher. Any of the game's actors can be a guest. The stars
// are at 100, 200 and 300 on every difficulty; in free-to-play easy asks for nothing more, medium for the side
// objective, and hard also for the critter.
//
//     Open("ORDER | Baker | Tea | Table1");
//     Customer& guest = AwaitOrderAt("Table1");
//     Work({"Tea", "Table1"});
//
// A script is a table as for `Worksheet`. Unless its first line names the columns, they are
// #event | #actor | #arg | #place | #delay | #duration | #text | #cond, of which a row may leave the last ones out.
class PlaceTest : public GameTest {
protected:
    static constexpr auto LEVEL = "9_1";

    PlaceTest();

    // Each starts the game when it does not run yet, and loads the level afresh, so one test can go through a table of
    // cases. They throw when the level does not get that far.
    void Load(std::string_view gameplay);   // until its first part plays
    void Start(std::string_view gameplay);  // until the rows at the head of the gameplay have been played
    void Open(std::string_view rows = {});  // `Start`, with Mara at work before the rows, and an hour to go after them
    void Boot();                            // only the game, for a test that prepares the profile

    // The next load takes these.
    std::string edition = PREMIUM;  // only before the first
    int difficulty = 0;
    std::string intro, outro;  // scripts; empty: the level has none
    std::string things;        // objects that the place gets besides its own: `{"name": "Oven", …}, {…}`
    std::string changes;       // to its own, as the inside of a "with": `"Table1": {"active": false}`
    std::string layout;        // the objects of the level's layout
    std::string rootFields;    // of its `Root::Root`: `"objectsWithUpgrades": ["Oven"]`

    // In place of one of the yard's worksheets: "yard/Orders", "yard/OrderTargets", "main/Upgrades". The level's column
    // is "#1". Those under "main" are read when the game starts. An item that "yard/Orders" lacks is worth 10.
    void WriteTable(std::string_view sheet, std::string_view table);

    static MinigameTimeManagement& Gameplay() { return *M::LM()->MainGameplay(); }
    static Operative& Mara();

    // Places and stations go by the name of the object that has the component, or of one above it.
    template <class T>
    static T& Part(std::string_view name) {
        Object* const inPlace = At("9_yard").FindDescendant(name);  // the interface may know the name too
        return *Ref<T>((inPlace ? *inPlace : At(name)).FindBelow<T>(Reach::Everything));
    }
    static bool IsResultShown();
    static void Tap(std::string_view station);

    // These step until it is so, and throw when that takes two minutes.
    void Await(std::string_view what, const std::function<bool()>& condition);
    void Work(std::initializer_list<std::string_view> stations);  // taps them, and all operatives are idle again
    Customer& AwaitOrderAt(std::string_view place);               // its guest waits to be served
    void AwaitPayer();                                            // somebody waits at the till
    void AwaitPart(TimelineType part);                            // it plays
    bool AwaitResult();                                           // true for the summary, false for the failure popup

    Tracked listener;  // for a test's subscriptions
};
