/*
 * Checks that the popup for an earlier game offers its store button only when a store address is
 * set, and that one press opens that address once.
 */
#include "map/chapters/PreviousGameInfoPopup.h"

#include "engine/device/Device.h"
#include "engine/widgets/controls/Button.h"
#include "support/InterfaceTest.h"

namespace {

using PreviousGameInfoPopupTest = InterfaceTest;

TEST_F(PreviousGameInfoPopupTest, LeadsToAStoreOnlyWhereOneIsConfiguredAndThenOnce) {
    PreviousGameInfoPopup& popup = *M::UI()->previousGameInfoPopup;
    popup.Init();
    // A second Init must not register the press twice.
    popup.Init();
    popup.Open("quay", "previous_game_desc", nullptr);
    EXPECT_FALSE(popup.actionButton->object->IsActiveSelf());

    popup.storeAddress = "https://store.invalid/?id=";
    popup.Open("quay", "previous_game_desc", nullptr);
    popup.actionButton->Press();
    EXPECT_THAT(Device::OpenedAddresses(), testing::ElementsAre("https://store.invalid/?id=quay"));
}

}  // namespace
