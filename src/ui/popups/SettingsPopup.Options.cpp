#include "ui/popups/SettingsPopup.h"

#include "core/C.h"
#include "core/Extensions.h"
#include "core/M.h"
#include "core/MainManager.h"
#include "core/debug/DebugManager.h"
#include "data/profile/KeyStoreX.h"
#include "data/profile/PlayerProfile.h"
#include "engine/data/Class.h"
#include "engine/files/Store.h"
#include "engine/widgets/FadeGroup.h"
#include "engine/widgets/controls/Slider.h"
#include "engine/widgets/controls/Toggle.h"
#include "level/LevelManager.h"
#include "level/hints/HintManager.h"
#include "level/timeline/Timeline.h"
#include "presentation/audio/AudioManager.h"
#include "ui/UIManager.h"
#include "ui/popups/ConfirmationPopup.h"

namespace {

constexpr float WINDOWED_SHARE = .8f;  // of the resolution at start-up
constexpr int VOLUME_NOTCHES = 10;

void PlayClick(const Control& control) { M::AM()->OnPlayUISoundDelegate(UISoundMarker::buttonClick, control.object); }

int NotchOf(float volume) { return std::lround(volume * VOLUME_NOTCHES); }

}  // namespace

void SettingsPopup::OnMusicSliderChanged(float volume) {
    M::AM()->SetMusicVolume(volume);
    Store::SetFloat(C::MUSIC_VOLUME_KEY, volume);
}

// The knob clicks on its way, so that the player hears what is being set.
void SettingsPopup::OnSoundSliderChanged(float volume) {
    const bool passesNotch = NotchOf(volume) != NotchOf(M::AM()->SoundVolume());
    M::AM()->SetSoundVolume(volume);
    Store::SetFloat(C::SOUND_VOLUME_KEY, volume);
    if (passesNotch) PlayClick(*soundSlider);
}

void SettingsPopup::OnFullScreenChanged(bool fullScreen) {
    const Screen::Resolution& original = M::MM()->OriginalResolution();
    if (!fullScreen) {
        Screen::SetSize(static_cast<int>(original.width * WINDOWED_SHARE),
                        static_cast<int>(original.height * WINDOWED_SHARE));
    }
    Screen::SetFullScreen(fullScreen);
    C::SetBoolKeyStore(C::FULLSCREEN_KEY, fullScreen);
}

void SettingsPopup::OnShowHintsChanged(bool on) {
    PlayClick(*showHintToggle);
    M::HM()->ToggleHints(C::IF_ENABLE_FREE_TO_PLAY ? !on : on);
}

void SettingsPopup::OnPlayMusicToggleChanged(bool off) {
    PlayClick(*musicToggle);
    M::AM()->ToggleMusic(!off);
}

void SettingsPopup::OnPlaySoundToggleChanged(bool off) {
    PlayClick(*soundToggle);
    M::AM()->ToggleSound(!off);
}

void SettingsPopup::OnNotificationsToggleChanged(bool off) {
    PlayClick(*notificationsToggle);
    ConfirmNotificationChange(!off);
}

void SettingsPopup::ConfirmNotificationChange(bool accepted) { M::PP()->SetCurrentShowNotifications(accepted); }

void SettingsPopup::OnChangeDifficulty(int difficulty, bool on) {
    DebugManager::Log(Concat("<color=red>OnChangeDifficulty</color>", difficulty));
    if (!on) return;
    PlayClick(*difficultyToggles.at(difficulty));
    if (!M::LM()->currentTimeline) return ConfirmChangeDifficulty(difficulty);
    Close();
    M::UI()->confirmationPopup->Open([this, difficulty] { ConfirmChangeDifficulty(difficulty); },
                                     [this] { DeclineChangeDifficulty(); }, "ui_difficulty_change_title",
                                     "ui_difficulty_change_message", "ui_yes", "ui_no");
}

void SettingsPopup::ConfirmChangeDifficulty(int difficulty) {
    M::PP()->SetCurrentDifficulty(difficulty);
    if (!M::LM()->currentTimeline) return;
    M::UI()->confirmationPopup->CloseIfListed();
    M::LM()->Restart(true);
}

// The next `Open` puts the toggles right.
void SettingsPopup::DeclineChangeDifficulty() { DebugManager::Log("return with previous value of the toggle "); }

void SettingsPopup::InitOptions() {
    fullscreenToggle->object->SetActive(false);
    fullscreenToggle->SetOnSilently(C::IF_DEBUG_MODE ? Screen::IsFullScreen()
                                                     : KeyStoreX::GetBool(C::FULLSCREEN_KEY, true));

    if (C::IF_ENABLE_FREE_TO_PLAY) showHintToggle = hintToggleF2P;
    showHintToggle->onChanged.Subscribe(this, &SettingsPopup::OnShowHintsChanged);
    musicToggle->onChanged.Subscribe(this, &SettingsPopup::OnPlayMusicToggleChanged);
    soundToggle->onChanged.Subscribe(this, &SettingsPopup::OnPlaySoundToggleChanged);
    notificationsToggle->onChanged.Subscribe(this, &SettingsPopup::OnNotificationsToggleChanged);
    notificationsToggle->object->SetActive(true);

    PremiumSettingsObject->SetActive(!C::IF_ENABLE_FREE_TO_PLAY);
    F2PSettingsObject->SetActive(C::IF_ENABLE_FREE_TO_PLAY);
    if (C::IF_ENABLE_FREE_TO_PLAY) return Extensions::Hide(*difficultyContent);
    InitVolumeSliders();
    SetDifficultyPanel();
}

// From the store, as the audio manager starts later than the popups.
void SettingsPopup::InitVolumeSliders() {
    musicSlider->SetValueSilently(Store::GetFloat(C::MUSIC_VOLUME_KEY, C::DEFAULT_MUSIC_VOLUME));
    soundSlider->SetValueSilently(Store::GetFloat(C::SOUND_VOLUME_KEY, C::DEFAULT_SOUND_VOLUME));
    musicSlider->onChanged.Subscribe(this, &SettingsPopup::OnMusicSliderChanged);
    soundSlider->onChanged.Subscribe(this, &SettingsPopup::OnSoundSliderChanged);
}

void SettingsPopup::SetDifficultyPanel() {
    auto* const group = object->GetOrAdd<ToggleGroup>();
    for (int difficulty = 0; difficulty < std::ssize(difficultyToggles); ++difficulty) {
        Toggle& toggle = *difficultyToggles[difficulty];
        toggle.SetGroup(group);
        toggle.onChanged.Subscribe(this, [this, difficulty](bool on) { OnChangeDifficulty(difficulty, on); });
    }
    ShowDifficulty();
}

void SettingsPopup::ShowDifficulty() {
    PlayerProfile& profile = *M::PP();
    if (const int stored = profile.GetCurrentDifficulty();
        stored < C::EASY_DIFFICULTY || stored > C::REPLAYABLE_DIFFICULTY) {
        DebugManager::Log(Concat("Difficulty is ", stored, ". This shouldn't happen!"));
        profile.SetCurrentDifficulty(C::MEDIUM_DIFFICULTY);
    }
    for (int difficulty = 0; difficulty < std::ssize(difficultyToggles); ++difficulty)
        difficultyToggles[difficulty]->SetOnSilently(difficulty == profile.GetCurrentDifficulty());
}

// A toggle that moves tells its manager, which so learns of another player's choice too.
void SettingsPopup::ShowSwitches() {
    const PlayerProfile& profile = *M::PP();
    showHintToggle->SetOn(profile.GetCurrentShowHints() != C::IF_ENABLE_FREE_TO_PLAY);
    musicToggle->SetOn(!profile.GetCurrentPlayMusic());
    soundToggle->SetOn(!profile.GetCurrentPlaySound());
    notificationsToggle->SetOnSilently(!profile.GetCurrentShowNotifications());
}
