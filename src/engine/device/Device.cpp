/*
 * Holds what the program knows of its machine in one state for the whole process, and reaches the
 * clipboard and the browser through SDL. Until ConnectToDesktop is called, the clipboard is only a
 * text in that state, and opened addresses are just logged and recorded. Reset puts everything
 * back to its start, the link to the desktop included, so ConnectToDesktop is needed again
 * afterwards.
 */
#include "engine/device/Device.h"

#include <SDL.h>

#include <algorithm>
#include <cstdlib>

#include "engine/base/Log.h"
#include "engine/web/Request.h"

namespace {

constexpr std::string_view DEFAULT_CULTURE = "en-US";
constexpr const char* LOCALE_VARIABLES[] = {"LC_ALL", "LC_MESSAGES", "LANG"};  // the first that is set counts

struct State {
    Reachability reachability = Reachability::Local;
    std::string timeService;
    std::string cultureName{DEFAULT_CULTURE};
    std::string ownClipboard;
    std::vector<std::string> openedAddresses;
    bool hasDesktop = false;
} state;

// "pt_BR.UTF-8@euro" gives "pt-BR", and the C locale nothing.
std::string CultureOf(const char* locale) {
    // getenv answers null for a variable that is not set, and a string_view must not be built from
    // null.
    const std::string_view whole = locale ? locale : "";
    // The colon ends the first entry of a LANGUAGE list: "de:fr" gives "de".
    const std::string_view name = whole.substr(0, whole.find_first_of(".@:"));
    return name == "C" || name == "POSIX" ? "" : ReplaceAll(name, "_", "-");
}

const char* Locale() {
    // A variable set to an empty text counts as not set.
    for (const char* variable : LOCALE_VARIABLES)
        if (const char* value = std::getenv(variable); value && *value) return value;
    return nullptr;
}

}  // namespace

Reachability Device::GetReachability() { return state.reachability; }
void Device::SetReachability(Reachability reachability) { state.reachability = reachability; }
const std::string& Device::TimeService() { return state.timeService; }
void Device::SetTimeService(std::string address) { state.timeService = std::move(address); }
const std::string& Device::CultureName() { return state.cultureName; }
void Device::SetCultureName(std::string name) { state.cultureName = std::move(name); }

// As other programs do it: the list in LANGUAGE wins, but not over the C locale.
std::string Device::CultureOfEnvironment() {
    const std::string culture = CultureOf(Locale());
    // With LANG=C the default is answered even if LANGUAGE is "de"; with LANG=en_US.UTF-8 the same
    // LANGUAGE gives "de". The answer is only returned, and SetCultureName has to store it.
    if (culture.empty()) return std::string(DEFAULT_CULTURE);
    const std::string preferred = CultureOf(std::getenv("LANGUAGE"));
    return preferred.empty() ? culture : preferred;
}

std::string Device::Clipboard() {
    if (!state.hasDesktop) return state.ownClipboard;
    // SDL hands over memory that the caller must release with SDL_free, which the pointer does on
    // leaving.
    const std::unique_ptr<char, decltype(&SDL_free)> text(SDL_GetClipboardText(), SDL_free);
    return text ? text.get() : "";
}

void Device::SetClipboard(std::string text) {
    if (state.hasDesktop && SDL_SetClipboardText(text.c_str()) != 0)
        Log::Warning("The clipboard cannot be written: ", SDL_GetError());
    state.ownClipboard = std::move(text);
}

bool Device::OpenAddress(std::string_view address) {
    // As a signed char, the bytes of letters beyond ASCII would be negative and count as controls.
    const bool hasControls = std::ranges::any_of(address, [](unsigned char letter) { return letter < ' '; });
    if (hasControls || !Request::IsWebAddress(address)) {
        Log::Warning(Quoted(address), " is not opened: it is no http or https address");
        return false;
    }
    const std::string escaped = ReplaceAll(address, " ", "%20");
    if (state.hasDesktop && SDL_OpenURL(escaped.c_str()) != 0) {
        Log::Warning("No browser opens ", escaped, ": ", SDL_GetError());
        return false;
    }
    Log::Info("Opened ", escaped);
    // Recorded in its escaped form, and only when no browser was needed or one took the address.
    state.openedAddresses.push_back(escaped);
    return true;
}

const std::vector<std::string>& Device::OpenedAddresses() { return state.openedAddresses; }
void Device::ConnectToDesktop() { state.hasDesktop = true; }
void Device::Reset() { state = {}; }
