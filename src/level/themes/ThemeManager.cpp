#include "level/themes/ThemeManager.h"

#include "core/M.h"
#include "engine/data/Class.h"
#include "level/themes/ThemeConfig.h"
#include "presentation/audio/AudioManager.h"

template class Registered<ThemeManager>;

void ThemeManager::SetCurrentTheme(ContentType content, int location, int level, std::string_view letter,
                                   float duration) {
    if (!themeConfig) return;
    const bool isLevel = content >= ContentType::GamePlay && content <= ContentType::CutsceneCredits;
    Theme* const theme = isLevel ? themeConfig->GetTheme(location, level, letter) : themeConfig->GetTheme(content);
    if (!theme || theme == _currentTheme) return;
    _currentTheme = theme;
    M::AM()->SetMusicList(theme->musicList, duration);
}
