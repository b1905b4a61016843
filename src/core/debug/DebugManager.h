#pragma once

#include <string>
#include <string_view>
#include <vector>

#include "engine/base/Event.h"
#include "engine/scene/Component.h"
#include "level/TimelineType.h"

// The game's one logging channel, and the home of the developer tools.
class DebugManager : public Component {
public:
    enum class LogType { Default, Root, Gameplay, Warning, Error, Services };

    // Printed in debug mode only.
    static void Log(std::string message);
    static void LogWarning(std::string message);
    static void LogError(std::string message);

    // The same, and kept for the debug screen in every mode.
    static void PromptWarning(std::string message);
    static void PromptError(std::string message);
    static void LogSheetError(std::string_view sheet, std::string_view error, std::string_view value);

    // Mistakes in a level script, told with the worksheet line that is being played.
    static void LogTimelineWarning(std::string_view message, std::string_view argument = {});
    static void LogTimelineError(std::string_view message, std::string_view argument = {});  // debug mode only
    static std::string TimelineMessage(TimelineType timeline, int row, std::string_view message,
                                       std::string_view argument);
    static std::string CurrentTimelineMessage(std::string_view message, std::string_view argument);

    // Where the gameplay log ends. It keeps nothing; who wants the records listens here.
    static inline Event<LogType, std::string_view, std::string_view, const std::vector<std::string>&> recordLogged;
    static void SaveLogFile(LogType type, std::string_view message, std::string_view paramsNames,
                            const std::vector<std::string>& values);

    // The reports belong to the class, so that making one never needs a scene.
    static inline std::vector<std::string> timelineErrorLog, warningLog, errorLog;
    static void Clean();

    void Init();
    void ShowDebugScreen(bool force);
    void Reload();  // "try again" after a sheet was refused
};
