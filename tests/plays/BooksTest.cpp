#include <iostream>
#include <sstream>

#include "core/EventManager.h"
#include "data/profile/PlayerProfile.h"
#include "data/profile/Slot.h"
#include "engine/app/App.h"
#include "engine/base/Time.h"
#include "engine/drive/Driver.h"
#include "engine/files/Store.h"
#include "meta/daily/TimeManager.h"
#include "meta/economy/PurchaseManager.h"
#include "plays/Length.h"
#include "plays/Monkey.h"
#include "support/GameTest.h"
#include "ui/Menu.h"
#include "ui/Popup.h"
#include "ui/UIManager.h"

namespace {

constexpr int ACTS_WITH_MONEY = LONG_PLAYS ? 3000 : 60;

// What a player owns, in memory or in the store.
struct Holdings {
    static Holdings Of(const PlayerProfile::Slot& slot) {
        return {slot.gold, slot.coins, slot.lives, slot.boosters, slot.upgrades, slot.purchasedCollectibles};
    }
    static Holdings Stored() {
        PlayerProfile::Slot slot;
        slot.Decode(Store::GetText(Concat("PlayerProfile", M::PP()->GetSelectedSlotIndex())));
        return Of(slot);
    }
    bool operator==(const Holdings&) const = default;

    int coins = 0, diamonds = 0, lives = 0;
    PlayerProfile::Counts boosters, upgrades;
    PlayerProfile::IdSet keepsakes;
};

void PrintTo(const Holdings& holdings, std::ostream* out) {
    *out << holdings.coins << " coins, " << holdings.diamonds << " diamonds, " << holdings.lives << " lives";
    for (const auto& [id, count] : holdings.boosters) *out << ", " << id << ' ' << count;
    for (const auto& [id, level] : holdings.upgrades) *out << ", " << id << " level " << level;
    *out << ", " << holdings.keepsakes.size() << " keepsakes";
}

// Keeps the accounts by what the game announces, and looks into the store whenever money moves: there it must lie with
// what it pays for, or not at all.
class Books {
public:
    void Open() {
        _coins = M::PP()->GetVirtualCurrency();
        _diamonds = M::PP()->GetPremiumCurrency();
        const auto change = [this](int& balance, int sign) {
            return [this, &balance, sign](int amount, const std::string& kind, const std::string& name) {
                EXPECT_GE(amount, 0) << kind << ' ' << name;
                const bool isLaterPayment = std::exchange(_frame, Time::FrameNumber()) != Time::FrameNumber();
                if (isLaterPayment && !_entries.empty()) {
                    _stored = Holdings::Stored();
                    EXPECT_EQ(std::pair(_stored.coins, _stored.diamonds), std::pair(_coins, _diamonds))
                        << "not saved: " << Join(_entries, "; ");
                }
                balance += sign * amount;
                _entries.push_back(
                    Concat(&balance == &_coins ? "coins " : "diamonds ", sign * amount, ' ', kind, ' ', name));
                EXPECT_EQ(Holdings::Stored(), _stored) << "half of it is saved: " << Join(_entries, "; ");
            };
        };
        M::EM()->VirtualCurrencyEarned.Subscribe(&_listener, change(_coins, 1));
        M::EM()->VirtualCurrencySpent.Subscribe(&_listener, change(_coins, -1));
        M::EM()->PremiumCurrencyEarned.Subscribe(&_listener, change(_diamonds, 1));
        M::EM()->PremiumCurrencySpent.Subscribe(&_listener, change(_diamonds, -1));
        M::PurchaseManager()->ItemPurchased.Subscribe(
            &_listener,
            [this](const std::string&, const std::string& kind, const std::string& id, int, const std::string&, float) {
                ++bought[kind], _entries.push_back(Concat("bought ", id));
            });
        _stored = Holdings::Stored();
    }

    void Check() {
        const Holdings held = Holdings::Of(M::PP()->GetSelectedSlot());
        const std::string last = Join(_entries, "; ");
        EXPECT_EQ(held.coins, _coins) << last;
        EXPECT_EQ(held.diamonds, _diamonds) << last;
        EXPECT_GE(std::min({held.coins, held.diamonds, held.lives}), 0) << last;
        _stored = Holdings::Stored();
        EXPECT_TRUE(_entries.empty() || _stored == held) << "not saved: " << last;
        _entries.clear();
    }

    std::map<std::string, int> bought;  // by kind

private:
    int _coins = 0, _diamonds = 0;
    Holdings _stored;  // at the last check, or before the last payment
    int64_t _frame = 0;
    std::vector<std::string> _entries;
    Tracked _listener;
};

class BooksTest : public GameTest, public testing::WithParamInterface<int> {
protected:
    static constexpr auto WELL_ON = "2_4";

    void Drive(const std::string& line) {
        if (App::IsQuitting()) return;
        _script += line + '\n';
        std::istringstream script(line);
        if (!_driver.Run(script, "books") || !log.errors.empty()) throw std::runtime_error(Join(TakeErrors(), "\n"));
        if (!App::IsQuitting()) books.Check();
    }

    // The clock also jumps back.
    void PassDays(int days) {
        _today += days;
        M::TimeManager()->testDateNow =
            (DateTime::Parse("2030-05-01 09:00").value() + Duration::FromDays(_today)).Text();
        if (M::MM()->GetContentType() == ContentType::MapMenu) M::TimeManager()->DailyCheck();
    }

    BooksTest() { taught = false; }  // so that the days bring their rewards

    void ComeBackLater() {
        RestartGame();
        M::EM()->PopupShow.Subscribe(&_listener, [this](Popup* popup) { ++reached[popup->object->name]; });
        M::EM()->MenuShown.Subscribe(&_listener, [this](Menu* menu, ContentType) { ++reached[menu->object->name]; });
        PassDays(0);
        Play(ContentType::MapMenu);
        books.Open();
    }

    std::vector<std::string> ScreensNotReached() {
        std::vector<std::string> screens = {"ShopPopup",        "PurchasePopup",        "AchievementsPopup",
                                            "DailyTasksPopup",  "DailyRewardPopup",     "RewardPopup",
                                            "CollectiblesMenu", "StoryAchievementsMenu"};
        std::erase_if(screens, [this](const std::string& screen) { return reached[screen] > 0; });
        return screens;
    }

    void TearDown() override {
        for (const auto* counts : {&books.bought, &reached})
            for (const auto& [name, times] : *counts) std::cout << name << ' ' << times << "; ";
        std::cout << std::endl;
        if (HasFailure()) std::cout << _script.substr(_script.size() - std::min<size_t>(_script.size(), 600));
    }

    Books books;
    std::map<std::string, int> reached;

private:
    Tracked _listener;
    Driver _driver{std::cout, folder.path, nullptr};
    std::string _script;
    int _today = 0;
};

// A monkey with a full purse, for whom time flies.
TEST_P(BooksTest, BalanceWhateverIsBoughtClaimedAndPlayed) {
    constexpr int DAYS[] = {1, 1, 1, 1, 2, 8, -1, -3};
    StartGame(FREE_TO_PLAY);
    DebugManager::CompleteLevels(WELL_ON);
    M::PP()->AddVirtualCurrency(20000, "", "");
    M::PP()->AddPremiumCurrency(600, "", "");
    ComeBackLater();
    Monkey monkey(GetParam());
    // Any change of the game leads chance another way, so the monkey goes on until it has been everywhere.
    const auto missed = [&] { return LONG_PLAYS ? ScreensNotReached() : std::vector<std::string>(); };
    for (int act = 1; act <= ACTS_WITH_MONEY || (act < 10 * ACTS_WITH_MONEY && !missed().empty()); ++act) {
        for (const std::string& line : monkey.NextAct()) Drive(line);
        if (App::IsQuitting() || act % 500 == 0) ComeBackLater();
        if (act % 60 == 0) {
            PassDays(DAYS[act / 60 % std::size(DAYS)]);
            books.Check();
        }
        ASSERT_FALSE(HasFailure()) << "at act " << act;
    }
    EXPECT_THAT(missed(), testing::IsEmpty());
}

INSTANTIATE_TEST_SUITE_P(Seeds, BooksTest, testing::Range(1, LONG_PLAYS ? 4 : 2));

}  // namespace
