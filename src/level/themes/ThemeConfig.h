#pragma once

#include <map>

#include "core/ContentType.h"
#include "engine/scene/Component.h"
#include "level/themes/Theme.h"

// Which theme belongs to which content. The themes that a level's script names are placed below its object.
class ThemeConfig : public Component {
public:
    void Init();

    // Each falls back to the default theme. That of a level wins over that of its location.
    Theme* GetTheme(ContentType content) const;
    Theme* GetTheme(int location, int level, std::string_view levelLetter) const;

    Ref<Theme> defaultTheme;
    std::map<ContentType, Ref<Theme>> contentThemes;
    std::map<std::string, Ref<Theme>> gameplayThemes;  // by level id or location number

    static void Describe(Class<ThemeConfig>& table);
};
