/*
 * Checks the popup that shows the progress of a download and reports the player's answer through
 * DownloadPopupClosed. Each test opens it at .2, with or without the right to close it, and then
 * moves the bar or taps its buttons. Second taps check that one answer is not reported twice.
 */
#include "ui/popups/DownloadManagerPopup.h"

#include "core/EventManager.h"
#include "core/delivery/DownloadManager.h"
#include "engine/widgets/controls/Slider.h"
#include "support/InterfaceTest.h"

using testing::ElementsAre;

namespace {

class DownloadManagerPopupTest : public InterfaceTest {
protected:
    static DownloadManagerPopup& Progress() { return *M::UI()->downloadPopup; }

    void Open(bool disableClosing) {
        Progress().Open(DownloadType::Full, .2f, disableClosing, "ui_download_header_downloading",
                        "ui_download_content_downloading");
        Settle();
    }
};

TEST_F(DownloadManagerPopupTest, MovesBackOnlyWhenForced) {
    Open(true);
    Progress().SetProgress(.4f);
    Progress().SetProgress(.3f);
    // The step back from .4 to .3 is ignored. Only a new opening, below, puts the bar back to .2.
    EXPECT_EQ(Progress().progressSlider->GetValue(), .4f);
    Open(true);
    EXPECT_EQ(Progress().progressSlider->GetValue(), .2f);
}

TEST_F(DownloadManagerPopupTest, ReportsEachAnswerOnceAndStaysAfterAStop) {
    std::vector<std::string> answers;
    M::EM()->DownloadPopupClosed.Subscribe(&listener, [&](std::string popup, DownloadType, std::string, bool canceled) {
        answers.push_back(popup + (canceled ? " canceled" : " goes on"));
    });
    Open(true);
    // Opened without the right to close, it refuses Escape, and Return must not press anything
    // either.
    EXPECT_FALSE(Progress().Escape());
    Strike(Key::Return);
    EXPECT_TRUE(Progress().IsInFront());

    Open(false);
    PressEscape();
    EXPECT_FALSE(Progress().IsListed());

    Open(false);
    Tap("Hide");
    Tap("Hide");
    EXPECT_EQ(Progress().object->Parent()->name, "Popups");

    Open(false);
    Tap("Stop");
    Tap("Stop");
    // Stop leaves the popup open, unlike Escape above. Three openings that could be closed give
    // two reports in all, one to go on and one to cancel.
    EXPECT_TRUE(Progress().IsInFront());
    EXPECT_THAT(answers, ElementsAre("progress goes on", "progress canceled"));
}

}  // namespace
