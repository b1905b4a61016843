#pragma once

#include "engine/graphics/Screen.h"
#include "engine/scene/Layer.h"

namespace C {

// Build flags. `main` sets the first two, which tests change.
inline bool IF_LOAD_ASSETS_FROM_BUNDLES = false;  // content packages in place of the resources
inline bool IF_FORCE_STREAMING_ASSETS = false;    // downloaded packages are passed over
constexpr bool IS_RUNNING_ON_SWITCH = false;
constexpr bool FLAG_TAP = true;  // these three choose among the alternatives of a text
constexpr bool FLAG_PC = false;
constexpr bool FLAG_MOBILE = true;

// Keys of the store. Players' files hold them, so they stay as they are spelt.
constexpr auto LANGUAGE_KEY = "LANGUAGE";
constexpr auto PRIVACY_POLICY_KEY = "PRIVACY_POLISY";
constexpr auto MUSIC_VOLUME_KEY = "MUSIC_VOLUME_KEY";
constexpr auto SOUND_VOLUME_KEY = "SOUND_VOLUME_KEY";
constexpr auto FULLSCREEN_KEY = "FULLSCREEN_KEY";
constexpr auto FIRST_LAUNCH_KEY = "FIRST_LAUNCH_KEY";
constexpr auto CONTINUE_AFTER_RESTART_KEY = "CONTINUE_AFTER_RESTART";
constexpr auto CONTINUE_SCENE_NAME_KEY = "CONTINUE_SCENE_NAME";
constexpr auto VIEWER_ACTORS_KEY = "VIEWER_ACTORS";
constexpr auto VIEWER_SKELETONS_KEY = "VIEWER_SKELETONS";

// Scenes, folders and names of content.
constexpr auto PACKAGE_ID = "marram.quay";
constexpr auto MainSceneName = "main";
constexpr const char* BASIC_SCENES[] = {"base", "config", "main", "00_cutscenes", "collectibles", "spawned_objects"};
constexpr auto CONTENT_PACKAGE_PREFIX = "ab_";
constexpr auto CONTENT_PACKAGE_THEME_PREFIX = "ab_theme_";
constexpr auto CONTENT_PACKAGE_SCENE_PREFIX = "ab_scene_";
constexpr auto CONTENT_PACKAGES_DIR_ANDROID = "AndroidContentPackages";
constexpr auto CONTENT_PACKAGES_DIR_IOS = "iOSContentPackages";
constexpr auto CONTENT_PACKAGES_DIR_PC = "WindowsContentPackages";
constexpr auto CONTENT_PACKAGES_DIR = CONTENT_PACKAGES_DIR_ANDROID;
constexpr auto SETTINGS_PATH = "Settings";
constexpr auto CONTENT_PACKAGES_SETTINGS = "ContentPackagesSettings";
constexpr auto BUILD_INFO_SETTINGS = "BuildInfo";
constexpr auto CURRENCY_IMAGE_PATH = "F2P";
constexpr auto VIRTUAL_CURRENCY_IMAGE_NAME = "coin";
constexpr auto PREMIUM_CURRENCY_IMAGE_NAME = "diamond";
constexpr auto HEART_IMAGE_PATH = "heart_timer";
constexpr auto TIMELINE_EVENT_AWARD_IMAGE_PATH = "TimelineRewards";
constexpr const char* SplashScreenImageFormats[] = {".png", ".jpg"};
constexpr auto DEFAULT_PLAYER_NAME = "#blank_slot_name";
constexpr auto ANIMATION_EAT = "eat";
constexpr auto ANIMATION_DRINK = "drink";
constexpr auto ANIMATION_READ = "read";

// The "#type" column of the Levels worksheet.
constexpr auto SINGLEPLAYER_LEVEL_TAG = "TM";
constexpr auto MULTIPLAYER_LEVEL_TAG = "MP";
constexpr auto MYSTERY_LOCATION_TAG = "ML";
constexpr auto CUTSCENE_TAG = "CS";

constexpr int EASY_DIFFICULTY = 0;
constexpr int MEDIUM_DIFFICULTY = 1;
constexpr int HARD_DIFFICULTY = 2;
constexpr int REPLAYABLE_DIFFICULTY = 3;

// Timeline parameters. A flag counts by being there, whatever its value.
constexpr char TIMELINE_SHEET_SEPARATOR = '@';
constexpr char ORDER_SEQUENCE_SEPARATOR = '&';
constexpr auto SKELETON_ID = "skl";
constexpr auto FLIP_ID = "flp";  // flag
constexpr auto SKIN_ID = "skn";
constexpr auto DONT_LOOP_ID = "dlp";  // flag
constexpr auto SLOT_ID = "slt";
constexpr auto ATTACHMENT_ID = "atc";
constexpr auto SPEED_ID = "spd";
constexpr auto BUBBLE_ID = "bbl";
constexpr auto BUBBLE_TIP_ID = "btp";
constexpr auto DIRECTION_ID = "dir";         // with a W the bubble lies west, with an N north
constexpr auto AUTOCLOSE_BUBBLE_ID = "acb";  // flag
constexpr auto SPEECH_VISUALS_ID = "vsl";
constexpr auto AMBIENT_ID = "amb";  // flag
constexpr auto STOP_ID = "stp";     // flag
constexpr auto POPUP_ID = "pop";    // flag
constexpr auto PROGRESS_FRAME_ID = "pgf";
constexpr auto KEY_ID = "key";
constexpr auto TARGET_ID = "tgt";
constexpr auto RENEWABLE_ID = "rnw";  // the limit of successes
constexpr auto FACTORY_ID = "fac";    // the limit of successes
constexpr auto DIALOG_ID = "dlg";
constexpr auto ORDER_BUBBLE_TYPE_ID = "obt";
constexpr auto HINT_MANAGER_IGNORE = "igh";        // flag
constexpr auto IDLE_ANIMATION_IGNORE = "igi";      // flag
constexpr auto IGNORE_CLICKS_IN_MOVEMENT = "igc";  // an argument of its own
constexpr auto ROTATION_ID = "rot";
constexpr auto DONT_USE_BUBBLE_TIP_ID = "dtp";  // flag
constexpr auto ARROW_POINT_ID = "apt";

// Sizes, in pixels of the scene art.
constexpr int PIXEL_PER_UNIT = static_cast<int>(PIXELS_PER_UNIT);
constexpr int BASE_SCENE_SIZE_X = 2048, BASE_SCENE_SIZE_Y = 1024;
constexpr int MIN_SCENE_SIZE_X = 1885, MIN_SCENE_SIZE_Y = 950;  // visible at any screen shape
constexpr int REFERENCE_RESOLUTION_SIZE_X = static_cast<int>(Screen::REFERENCE_SIZE.x);
constexpr int REFERENCE_RESOLUTION_SIZE_Y = static_cast<int>(Screen::REFERENCE_SIZE.y);
constexpr int HUD_VERTICAL_SIZE_X = 106;
constexpr int MIN_HUD_HORRIZONTAL_SIZE_Y = 108, MAX_HUD_HORRIZONTAL_SIZE_Y = 160;
constexpr float MIN_SUPPORTED_ASPECT = 1.25f;

constexpr float CUTSCENE_ZOOM_TIME = 1;  // seconds
constexpr float FADE_TIME = .1f;
constexpr float DEFAULT_MUSIC_VOLUME = .5f, DEFAULT_SOUND_VOLUME = .5f;
constexpr int RAYCAST_ACCESSOR_LAYER_INDEX = static_cast<int>(Layer::Accessors);

}  // namespace C
