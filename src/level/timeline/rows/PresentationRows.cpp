/*
 * Runs the rows that act on curtain, camera, texts, music, sounds and rewards, mostly by calling
 * the managers reached through M. Instant rows do their work in Act, while the others override
 * Play and usually Skip, calling the TimelineEvent version as well. A fade counts down its own
 * time in OnUpdate, whereas camera and award rows hand Finisher() to the camera or popup and end
 * when that is called. Skipping a fade or camera row normally puts the end state in place at once,
 * so that the following rows find the view they expect.
 */
#include "level/timeline/rows/PresentationRows.h"

#include "core/C.h"
#include "core/M.h"
#include "core/MainManager.h"
#include "core/config/ConfigManager.h"
#include "core/debug/DebugManager.h"
#include "data/language/LangManager.h"
#include "engine/base/Time.h"
#include "engine/graphics/Sprite.h"
#include "engine/scene/Scenes.h"
#include "engine/sound/SoundSource.h"
#include "engine/widgets/Text.h"
#include "level/LevelManager.h"
#include "level/themes/ThemeManager.h"
#include "level/timeline/Timeline.h"
#include "meta/achievements/StoryAchievementsConfig.h"
#include "meta/economy/TimelineRewardPopup.h"
#include "presentation/audio/AudioManager.h"
#include "presentation/audio/ClipSet.h"
#include "presentation/camera/CameraManager.h"
#include "presentation/hud/IngameMenu.h"
#include "presentation/hud/ObjectivesUI.h"
#include "presentation/popups/StoryTextPopup.h"
#include "ui/UIManager.h"

namespace {

constexpr float USUAL_FADE_SECONDS = .5f;
constexpr float FIRST_OUTRO_MOVE_SECONDS = 1;  // the view comes from the gameplay's, and must not jump

}  // namespace

void FadeEvent::Play() {
    TimelineEvent::Play();
    // A negative duration means that the row gives none, and becomes half a second. Zero is kept
    // as it is, so the next update finishes the row.
    _secondsLeft = row.duration < 0 ? USUAL_FADE_SECONDS : row.duration;
    Fade(_secondsLeft);
}

void FadeEvent::Skip() {
    // A row skipped before its timeline has started leaves the curtain alone if the run has an
    // onCutsceneSkip. In other cases, also without a timeline, the curtain jumps to its end state.
    const bool isPassedOver = _timeline && !_timeline->started;
    if (!isPassedOver || !M::LM()->ThisRun().onCutsceneSkip) Fade(0);
    TimelineEvent::Skip();
}

void FadeEvent::OnUpdate() {
    if (!started || finished) return;
    _secondsLeft -= Time::Delta();
    // The tolerance keeps a tiny rounding remainder from costing another frame.
    if (_secondsLeft <= Time::TOLERANCE) Finish();
}

void TimelineEventFADEIN::Fade(float seconds) const { M::UI()->SheetFadeIn(seconds); }
void TimelineEventFADEOUT::Fade(float seconds) const { M::UI()->SheetFadeOut(seconds); }

TimelineEventCAMERA::TimelineEventCAMERA(Timeline& timeline, Row cells)
    : TimelineEvent(timeline, std::move(cells)),
      _position(ParseFloat(row.Place(0)).value_or(0), ParseFloat(row.Place(1)).value_or(0)),
      _scale(ParseFloat(row.Place(2)).value_or(1)),
      _duration(row.duration) {
    // The fields above read from row, since cells has been moved into the base by then. Numbers
    // that cannot be read fall back to position 0 and scale 1, and a scale of 0 or less is
    // reported and also becomes 1.
    if (_scale <= 0) {
        Error("CAMERA size(third number in #place) must be greater than 0", row.Place(2));
        _scale = 1;
    }
    // The exchange clears the flag, so just the first camera row built for an outro gets the
    // minimum move time, and it uses the flag up even if it has a duration of its own. The type is
    // tested first, which leaves the flag of other timelines untouched.
    const bool opensOutro =
        timeline.type == TimelineType::Outro && std::exchange(timeline.firstOutroCameraEvent, false);
    if (opensOutro && _duration <= 0) _duration = FIRST_OUTRO_MOVE_SECONDS;
}

void TimelineEventCAMERA::Play() {
    TimelineEvent::Play();
    M::CM()->MoveSceneCamera(_position, _scale, _duration, Finisher());
}

void TimelineEventCAMERA::Skip() {
    // Zero seconds and an empty callback: the view jumps to where the move would have ended, and
    // the base class closes the row.
    M::CM()->MoveSceneCamera(_position, _scale, 0, {});
    TimelineEvent::Skip();
}

void TimelineEventTEXT::Act() {
    StoryTextPopup& popup = *M::UI()->storyTextPopup;
    row.text.empty() ? popup.CloseIfListed() : popup.Open(M::LANG()->Item(row.text));
}

void TimelineEventOBJECTIVE::Act() {
    ObjectivesUI& panel = *M::UI()->gamePlayMenu->ingameBriefing;
    if (row.text.empty()) return panel.HideObjective();
    const auto params = C::GetTimelineParams(row.Arg(), "");
    const auto frame = params.find(C::PROGRESS_FRAME_ID);
    // No frame and frame 0 are different things here: a missing parameter gives nullopt, "4" gives
    // 4, and a value that is no number gives 0.
    panel.ShowBriefing(M::LANG()->Item(row.text),
                       frame == params.end() ? std::nullopt : std::optional(ParseInt(frame->second).value_or(0)));
}

void TimelineEventCREDITSLINE::Play() {
    TimelineEvent::Play();
    // Finished before the checks below, so that a missing prefab or parent cannot hold up the
    // timeline.
    Finish();
    const Object* const original = M::UI()->creditsLinePrefab;
    if (!original) return;
    Object* const parent = Scenes::FindTagged("CreditsParent");
    if (!parent) return DebugManager::PromptWarning("Credits parent not found");
    if (Text* const label = original->Copy(parent)->FindBelow<Text>()) label->SetText(M::LANG()->Item(row.text));
}

void TimelineEventTHEME::Act() {
    row.actors.empty() ? M::TM()->SetCurrentTheme(-1) : M::TM()->SetTheme(row.Actor(), row.duration);
    // Raised in both cases, also when the row goes back to theme -1.
    M::LM()->themeChanged = true;
}

TimelineEventSOUND::TimelineEventSOUND(Timeline& timeline, Row cells) : TimelineEvent(timeline, std::move(cells)) {
    if (row.args.empty()) Error("SOUND event can't have empty #arg field");
    const auto params = C::GetTimelineParams(row.LastArg(), "name");
    _ambient = params.contains(C::AMBIENT_ID);
    _stop = params.contains(C::STOP_ID);
    Object* const layout = M::MM()->levelObject;
    // The clip is looked up once, while the row is built. Without a level object or a ClipSet
    // below it, _clip stays empty.
    if (ClipSet* const clips = layout ? layout->FindBelow<ClipSet>() : nullptr) {
        clips->Init();
        _clip = clips->GetAudio(params.at("name"));
    }
}

void TimelineEventSOUND::Play() {
    TimelineEvent::Play();
    // The ambient mark wins over the stop mark: a row with both starts its clip as ambience, and
    // one with stop alone passes nullptr to end it.
    if (_ambient || _stop) {
        M::AM()->SetAmbience(_ambient ? _clip : nullptr);
    } else {
        M::AM()->PlaySound(_clip);
    }
    Finish();
}

void TimelineEventSOUND::Skip() {
    // A skipped ambient row does not start its clip but clears the ambience, just as a stop row
    // does. A skipped single sound stops the sound source.
    _ambient || _stop ? M::AM()->SetAmbience(nullptr) : M::AM()->sound->Stop();
    TimelineEvent::Skip();
}

void TimelineEventAWARD::Play() {
    TimelineEvent::Play();
    std::vector<TimelineRewardPopup::Reward> rewards;
    for (const std::string& name : row.args) {
        const auto picture = Resources::Load<Sprite>(Concat(C::TIMELINE_EVENT_AWARD_IMAGE_PATH, '/', name));
        // Duplicates are told by the loaded picture. The names "cup", "cup", "spoon" give two
        // rewards and one error, and a bad name does not keep the others from being shown.
        if (picture && std::ranges::count(rewards, picture, &TimelineRewardPopup::Reward::picture) == 0) {
            rewards.push_back({picture, row.text});
        } else {
            Error(picture ? "AWARD names a picture twice" : "AWARD has no such picture", name);
        }
    }
    M::UI()->SheetFadeIn(0);  // the popup lies behind the curtain, and stops it
    M::UI()->timelineRewardPopup->Open("ui_MLreward_header", rewards, Finisher());
}

void TimelineEventAWARD::Skip() {
    // Has to come before the base Skip, because Release closes the popup only while the row still
    // counts as started and unfinished.
    Release();
    TimelineEvent::Skip();
}

void TimelineEventAWARD::Release() {
    if (started && !finished && M::UI()) M::UI()->timelineRewardPopup->CloseIfListed();
}

void TimelineEventSTORYACHIEVEMENT::Act() {
    const StoryAchievementsConfig* const config = M::CFG()->storyAchievementsConfig;
    if (!config) return;
    const auto params = C::GetTimelineParams(row.LastArg(), "title");
    StoryAchievement* const achievement = config->Find(params.at("title"));
    // Adds one to the score; the second argument tells whether the row asked for a popup. An
    // unknown title is passed over silently.
    if (achievement) achievement->Score(1, params.contains(C::POPUP_ID));
}
