/*
 * Turns a test's texts into worksheets, a scene and a layout, plays the level made of them and
 * steps the game until a condition holds. `Load` does the writing and starts the level, `Start`
 * goes on to the gameplay, and `Open` puts rows of its own around the test's. Taps only set work
 * going, so a test follows them with `Work` or one of the waits. These all end in `Await`, which
 * throws when its time is up.
 */
#include "support/PlaceTest.h"

#include "data/profile/PlayerProfile.h"
#include "level/timeline/Timeline.h"
#include "map/results/SummaryPopup.h"
#include "meta/economy/PaymentPopup.h"
#include "support/Worksheet.h"
#include "ui/UIManager.h"
#include "ui/popups/ConfirmationPopup.h"
#include "world/customers/Customer.h"
#include "world/operatives/Operative.h"
#include "world/orders/Order.h"
#include "world/places/OrderTarget.h"
#include "world/stations/CheckoutRegister.h"
#include "world/stations/ItemCooker.h"

namespace {

std::string ScriptTable(std::string_view script) {
    constexpr auto USUAL_COLUMNS = "#event | #actor | #arg | #place | #delay | #duration | #text | #cond\n";
    const std::string rows = Trim(script);
    // A script that starts with "#" brings its own line of column names.
    return rows.starts_with('#') ? rows : USUAL_COLUMNS + rows;
}

}  // namespace

PlaceTest::PlaceTest() { LayOver("yard"); }

void PlaceTest::WriteTable(std::string_view sheet, std::string_view table) {
    std::vector<std::string> rows = Split(Trim(table), '\n');
    const auto cellsIn = [](const std::string& row) { return std::ranges::count(row, '|'); };
    // Short rows are filled up to the bars of the first line: "ORDER | Baker | Tea | Table1" has 3
    // of the usual 7 and gets 4 more. The 0 keeps a longer row from giving a negative count, which
    // `append` would take as a huge one.
    for (std::string& row : rows) row.append(std::max(cellsIn(rows.front()) - cellsIn(row), 0L), '|');
    WriteContent(Concat("resources/GameSheets/", sheet, ".json"), Worksheet(Join(rows, "\n")));
}

void PlaceTest::Boot() {
    if (!M::MM()) StartGame(edition);
}

void PlaceTest::Load(std::string_view gameplay) {
    // The files are written before `Boot`, so that a game that starts here already finds them.
    WriteTable("yard/1", ScriptTable(gameplay));
    WriteTable("yard/Intro 1", ScriptTable(intro));
    WriteTable("yard/Outro 1", ScriptTable(outro));
    WriteContent("scenes/9_yard.json", Concat(R"([{"name": "9_yard", "from": "Yard", "Root::Root": {)", rootFields,
                                              "},\n\"with\": {", changes, "},\n\"children\": [", things, "]}]"));
    WriteContent("resources/Level/9_1.template.json", Concat(R"({"children": [)", layout, "]}"));

    Boot();
    // On a later load the game runs already and may still be changing scenes; the level is asked
    // for only after that.
    Await("the loader", [] { return !M::MM()->IsLoadingScene(); });
    M::PP()->SetCurrentDifficulty(difficulty);
    M::MM()->PlayLevel(LEVEL);
    AwaitContent(ContentType::GamePlay);
    Await("the first part", [] { return M::LM()->currentTimeline && M::LM()->currentTimeline->started; });
}

void PlaceTest::Start(std::string_view gameplay) {
    Load(gameplay);
    AwaitPart(TimelineType::Gameplay);
    Step();
}

void PlaceTest::Open(std::string_view rows) {
    const std::string own = Trim(rows);
    // The 3600 stands in the #delay column and keeps the level from ending under the test. Without
    // rows the second line break is dropped, so no blank row comes between.
    Start(Concat("INIT_PC... | Mara\n", own, own.empty() ? "" : "\n", "ENDLEVEL | | | | 3600"));
}

Operative& PlaceTest::Mara() { return *Ref<Operative>(M::LM()->GetMainOperative()); }

void PlaceTest::Tap(std::string_view station) {
    OperativeTarget& target = Part<OperativeTarget>(station);
    // A cooker is asked first, and when it declines, the tap ends here; other stations get it
    // directly.
    if (auto* const cooker = target.object->Get<ItemCooker>(); cooker && !cooker->AcceptTap()) return;
    target.OnBubbleCicked();
}

void PlaceTest::Await(std::string_view what, const std::function<bool()>& condition) {
    // The errors logged so far go into the message, so a failed wait shows them.
    if (!StepUntil(condition, 120))
        throw std::runtime_error(Concat("waited in vain for ", what, "\n", Join(log.errors, "\n")));
}

void PlaceTest::Work(std::initializer_list<std::string_view> stations) {
    // All taps are made at once, without waiting for one station before the next. An operative is
    // idle only when it is not busy and also has no target left in its schedule.
    for (const std::string_view station : stations) Tap(station);
    Await("the end of the work", [] {
        return std::ranges::none_of(M::LM()->operatives, [](const Operative* operative) {
            return operative && (operative->IsBusy() || operative->HasyAnyTargetInSchedule());
        });
    });
}

Customer& PlaceTest::AwaitOrderAt(std::string_view place) {
    const OrderTarget& target = Part<OrderTarget>(place);
    Await(Concat("an order at ", place), [&] {
        // Read anew at each step, since the guest may come to the place only during the wait.
        const Customer* const guest = target.customer;
        return guest && guest->nextAction == CustomerAction::Consume && guest->order && guest->order->active;
    });
    return *target.customer;
}

void PlaceTest::AwaitPayer() {
    Await("a guest at the till", [] { return !M::LM()->GetCheckoutRegister()->GetCustomersToCheckout().empty(); });
}

void PlaceTest::AwaitPart(TimelineType part) {
    Await(Concat("the ", EnumName(part)), [&] { return IsPlaying(part); });
}

bool PlaceTest::IsResultShown() {
    const UIManager& ui = *M::UI();
    return ui.summaryPopup->IsListed() || ui.confirmationPopup->IsListed() || ui.paymentPopup->IsListed();
}

bool PlaceTest::AwaitResult() {
    Await("the result", IsResultShown);
    // Any of three popups ends the wait, but only the summary gives true.
    return M::UI()->summaryPopup->IsListed();
}
