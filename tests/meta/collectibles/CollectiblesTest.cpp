#include "core/EventManager.h"
#include "data/profile/LevelData.h"
#include "data/profile/PlayerProfile.h"
#include "data/sheets/main/LevelSheet.h"
#include "engine/scene/Scenes.h"
#include "engine/widgets/controls/Button.h"
#include "meta/collectibles/Collectible.h"
#include "meta/collectibles/CollectibleRoot.h"
#include "meta/collectibles/RandomObjectSpawner.h"
#include "meta/shop/PurchasePopup.h"
#include "support/InterfaceTest.h"
#include "ui/widgets/Skinable.h"
#include "ui/widgets/Text.h"

namespace {

using testing::ElementsAre;
using testing::IsEmpty;

class CollectiblesTest : public InterfaceTest {
protected:
    static CollectibleRoot& Room() { return *Scenes::Find<CollectibleRoot>(); }
    static Collectible& Keepsake(std::string_view name) {
        return *Room().object->FindDescendant(name)->Get<Collectible>();
    }
    static bool IsOffered(std::string_view name) { return Keepsake(name).object->Child("Sign")->IsActiveInHierarchy(); }

    static void HaveDiamonds(int amount) {
        M::PP()->AddPremiumCurrency(amount - M::PP()->GetPremiumCurrency(), "Test", "Test");
    }
    static void CompleteEverything() {
        for (const auto& [id, level] : M::PP()->GetAllLevels()) level->completed = true;
    }

    void Enter() {
        Play(ContentType::Collectibles);
        Settle();
    }
    void Buy(std::string_view name) {
        Keepsake(name).OpenPurchasePopup();
        Settle();
        TapAndSettle("PurchasePopup/Window/Content/Answers/Yes");
        StepSeconds(1.5);
    }
};

TEST_F(CollectiblesTest, AKeepsakeIsPaidForOnceAndOffersThoseAfterIt) {
    HaveDiamonds(3);
    Enter();
    EXPECT_TRUE(IsOffered("Window"));
    EXPECT_FALSE(IsOffered("Armchair"));
    EXPECT_EQ(M::PP()->GetCheapestCollectiblePrice(), 2);

    Buy("Window");
    EXPECT_EQ(M::PP()->GetPremiumCurrency(), 1);
    EXPECT_FALSE(IsOffered("Window"));
    EXPECT_TRUE(IsOffered("Armchair"));

    Keepsake("Window").OpenPurchasePopup();
    Keepsake("SpinningWheel").OpenPurchasePopup();
    Settle();
    EXPECT_THAT(M::UI()->openPopups, IsEmpty());

    RestartGame();
    Enter();
    EXPECT_EQ(M::PP()->GetPremiumCurrency(), 1);
    EXPECT_TRUE(Keepsake("Window").Purchased());
    EXPECT_TRUE(IsOffered("Armchair"));
}

TEST_F(CollectiblesTest, NothingIsSoldForTooLittleOrBeforeItsLevel) {
    M::PP()->PurchaseCollectible("Window");
    M::PP()->PurchaseCollectible("SeaBoots");
    HaveDiamonds(1);
    Enter();
    Buy("Armchair");
    HaveDiamonds(100);
    Buy("Telescope");
    EXPECT_EQ(M::UI()->PurchasePopup->confirmButton->text->GetText(), "After level M1");
    EXPECT_EQ(M::PP()->GetPremiumCurrency(), 100);
    EXPECT_THAT(M::PP()->GetPurchasedCollectibles(), ElementsAre("Window", "SeaBoots"));
}

TEST_F(CollectiblesTest, AKeepsakeCallsAsSoonAsItsLevelIsWon) {
    for (const char* name : {"Window", "HelmetLamp", "ShipInBottle", "Barometer", "SeaBoots", "Rug", "BoatShelf", "Cat",
                             "Armchair", "SeaChest"})
        M::PP()->PurchaseCollectible(name);
    Enter();
    EXPECT_EQ(M::PP()->GetCheapestCollectiblePrice(), PlayerProfile::NO_COLLECTIBLE_FOR_SALE);

    RestartGame();
    M::PP()->GetLevelData("2_3")->completed = true;
    EXPECT_EQ(M::PP()->GetCheapestCollectiblePrice(), 4) << "the accordion's";
}

TEST_F(CollectiblesTest, ThePremiumEditionPaysEnoughForAll) {
    CompleteEverything();
    Enter();
    int prices = 0, income = 0;
    for (const Collectible* keepsake : Room().Collectibles()) prices += keepsake->price;
    for (const auto& [id, level] : M::MM()->levelSheet->rows)
        if (level.type == "TM") income += 3 * level.GetPremiumCurrencyForDifficulty(0) + 2;  // stars, Skipper, crown
    EXPECT_LE(prices, income * .8);

    HaveDiamonds(prices);
    std::vector<bool> wasLast;
    M::EM()->CollectiblePurchased.Subscribe(&listener, [&](Collectible*, bool all) { wasLast.push_back(all); });
    const auto isForSale = [](const Collectible* one) { return one->GetState() == Collectible::State::Unlocked; };
    const auto all = Room().Collectibles();
    for (size_t i = 0; i < all.size(); ++i) {
        const auto next = std::ranges::find_if(all, isForSale);
        ASSERT_NE(next, all.end()) << "after " << i;
        Buy((*next)->object->name);
    }
    EXPECT_EQ(M::PP()->GetPremiumCurrency(), 0);
    EXPECT_EQ(std::ranges::count(wasLast, true), 1);
    EXPECT_TRUE(wasLast.back());
    EXPECT_EQ(M::PP()->GetCheapestCollectiblePrice(), 999);
}

TEST_F(CollectiblesTest, ChanceShowsThingsOfOneNameOnceAVisit) {
    AddTo("Menus", R"({"name": "Sill", "RandomObjectSpawner": {"randomObjects": [
        {"name": "Never", "sceneObject": "Ghost", "chance": 0},
        {"name": "Drink", "sceneObject": "Tea"}, {"name": "Drink", "sceneObject": "Cocoa"}]},
      "children": [{"name": "Ghost"}, {"name": "Tea"}, {"name": "Cocoa"}]})");
    const auto shown = [&] {
        std::vector<std::string> names;
        for (const Object* thing : At("Sill").Children())
            if (thing->IsActiveSelf()) names.push_back(thing->name);
        return names;
    };
    std::set<std::string> seen;
    At<RandomObjectSpawner>("Sill").Spawn(false, seen);
    EXPECT_THAT(shown(), IsEmpty());
    At<RandomObjectSpawner>("Sill").Spawn(true, seen);
    EXPECT_THAT(shown(), ElementsAre("Tea"));
    At<RandomObjectSpawner>("Sill").Spawn(true, seen);
    EXPECT_THAT(shown(), IsEmpty());
}

}  // namespace
