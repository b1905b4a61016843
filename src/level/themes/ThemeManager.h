#pragma once

#include "core/ContentType.h"
#include "engine/scene/Component.h"

class Theme;
class ThemeConfig;

// Chooses the music for what is on the screen.
class ThemeManager : public Component {
public:
    // `duration` is that of the change, in seconds; -1 for the usual one.
    void SetCurrentTheme(ContentType content, int location, int level, std::string_view letter, float duration);
    void SetCurrentTheme(float duration);  // of the content and the level that are shown
    void SetTheme(std::string_view name, float duration = -1);
    void SetTheme(Theme* theme, float duration);  // none: silence
    Theme* CurrentTheme() const { return _currentTheme; }

    Ref<ThemeConfig> themeConfig;

private:
    Ref<Theme> _currentTheme;
};
