#include "level/themes/ThemeManager.h"

#include "core/M.h"
#include "core/MainManager.h"
#include "core/debug/DebugManager.h"
#include "engine/data/Class.h"
#include "engine/scene/Scenes.h"
#include "level/themes/ThemeConfig.h"
#include "presentation/audio/AudioManager.h"

template class Registered<ThemeManager>;

void ThemeManager::SetCurrentTheme(ContentType content, int location, int level, std::string_view letter,
                                   float duration) {
    if (!themeConfig) return;
    const bool isLevel = content >= ContentType::GamePlay && content <= ContentType::CutsceneOutro;
    SetTheme(isLevel ? themeConfig->GetTheme(location, level, letter) : themeConfig->GetTheme(content), duration);
}

void ThemeManager::SetCurrentTheme(float duration) {
    const MainManager& main = *M::MM();
    SetCurrentTheme(main.GetContentType(), main.LocationNo(), main.LevelNo(), main.LevelLetter(), duration);
}

void ThemeManager::SetTheme(std::string_view name, float duration) {
    Theme* named = nullptr;
    for (Theme* theme : Scenes::FindAll<Theme>())
        if (theme->object->name == name) named = theme;
    if (named) return SetTheme(named, duration);
    DebugManager::LogTimelineError(
        "Trying to set theme that does not exist. Check if theme has been declared for this level.", name);
}

void ThemeManager::SetTheme(Theme* theme, float duration) {
    if (theme && theme == _currentTheme) return;
    _currentTheme = theme;
    M::AM()->SetMusicList(theme ? theme->musicList : AudioManager::Clips(), duration);
}
