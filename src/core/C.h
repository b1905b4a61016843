#pragma once

#include <array>
#include <filesystem>
#include <map>
#include <memory>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

#include "core/C.Constants.h"
#include "engine/base/Json.h"

class Camera;
class CustomEngineWebRequest;
class Entity;
class MainConfig;
class Object;

// The game's switches, its two stored settings and its small utilities. The constants are in `C.Constants.h`, the
// searches of lists in `C.Lists.h`.
namespace C {

// A switch that lives in the main configuration once that is loaded, so that a change on either side is seen.
class LiveSwitch {
public:
    constexpr explicit LiveSwitch(bool MainConfig::*field) : _field(field) {}
    operator bool() const;
    LiveSwitch& operator=(bool on);

private:
    bool MainConfig::*_field;
    bool _own = false;
};

// Copied from the configuration scene by `MainConfig::Init`, once.
inline bool IF_ENABLE_ACHIEVEMENTS = false;
inline bool IF_ENABLE_COLLECTIBLES = false;
inline bool IF_ENABLE_SCENE_PREVIEW = false;  // the gallery
inline bool IF_ENABLE_FREE_TO_PLAY = false;
inline std::string COLLECTIBLES_REQUIRED_LEVEL;
inline bool IF_SHOW_ENVIRONMENT = false;
inline bool IF_SHOW_TRANSLATION = false;
inline bool IF_SHOW_MISSING_TRANSLATION = false;
inline std::string MISSING_TRANSLATION_SIGN;
inline std::string TRANSLATION_SIGN;
inline float LOADING_SCREEN_MIN_TIME = 0;  // seconds; 0 or less: no minimum
extern LiveSwitch IF_DEBUG_MODE;
extern LiveSwitch IF_ONLINE_MODE;  // sheets come from the streaming folder in place of the resources

// Sets the switches and the language back to what they are when the process begins.
void Reset();

enum class SupportedLanguages { en, pl, de, es, fr, it, nl, pt, ru, sv, id, ja, ko, th, vi, zhHant, zhHans, tr };

SupportedLanguages LANGUAGE();
void SetLanguage(SupportedLanguages language);                // stores it and has its texts read, also when unchanged
std::string GetLanguageName(SupportedLanguages language);     // its code: "en", "zh-Hant"
SupportedLanguages GetLanguageByName(std::string_view code);  // else the device's when it is offered, else English

bool PRIVACY_POLICY_ACCEPTED();  // also when the publisher requires none
void SetPrivacyPolicyAccepted(bool accepted);

bool GetBoolKeyStore(std::string_view key);
void SetBoolKeyStore(std::string_view key, bool value);

// The back key.
void EscapeContent();

// "walk(spd=2.5, flp)" gives {mainParamName: "walk", "spd": "2.5", "flp": ""}. The main value is not trimmed, and of
// two entries with one key the first stays. The old form "walk@spd:2.5@flp" is understood, with a warning.
using TimelineParams = std::map<std::string, std::string, std::less<>>;
TimelineParams GetTimelineParams(std::string_view argString, std::string_view mainParamName);

std::string ConcatStrings(const std::vector<std::string>& strings);

// Names of things in scenes.
std::string GetID(const Entity& entity);
void CustomizeName(Object& object, std::string_view name);  // the name, when given, and then the object's id
std::string GetDecustomizedName(const Object& object);
std::string GetActorTemplateName(std::string_view name);  // "Odo_2" gives "Odo"
std::string GetLocationNumber(std::string_view levelID);  // "3_1b" gives "03"; "00" when it names none
void DestroyChildrenInParent(Object& parent);

// Whether the corners of a rectangle are on the screen, or within the container when one is given: bottom left, top
// left, top right, bottom right.
std::array<bool, 4> GetCornersVisibility(const Object& rectangle, const Camera& camera, const Object* container);
bool IsFullyVisibleFrom(const Object& rectangle, const Camera& camera, const Object* container);
bool IsVisibleFrom(const Object& rectangle, const Camera& camera, const Object* container);

// Folders, addresses and files.
std::filesystem::path CONTENT_PACKAGES_PATH();  // one of the next three, as `CONTENT_PACKAGES_DIR` is
std::filesystem::path CONTENT_PACKAGES_PATH_ANDROID();
std::filesystem::path CONTENT_PACKAGES_PATH_IOS();
std::filesystem::path CONTENT_PACKAGES_PATH_PC();
std::filesystem::path RESOURCES_PATH();
std::filesystem::path LOG_FILE_DIRECTORY();  // kept free for the gameplay log, which writes no file
constexpr auto LOG_FILE_NAME = "";
std::string EXTERNAL_BUNDLE_HOST_URL();  // empty before the configuration is loaded
std::string BuildBundleURL(std::string_view versionNumber);
bool IsValidImageFile(std::string_view fileName);
bool WriteToFile(std::string_view line, const std::filesystem::path& directory, std::string_view fileName, bool append);
std::vector<std::string> ReadLinesFromFile(const std::filesystem::path& file);
std::shared_ptr<CustomEngineWebRequest> ReadFromFile(std::string path);

// Saved JSON. T is a flag, a number or a text; in a list, int or std::string. The three convert into each other
// where that means something; anything else is logged, and gives the default or an empty list.
std::optional<Json> DeserializeJson(std::string_view text);  // none unless it is an object
template <class T>
T GetValue(const Json& json, std::string_view key, T defaultValue);
template <class T>
std::vector<T> GetListWhithValuesOf(const Json& json, std::string_view key);

}  // namespace C
