#include "level/themes/ThemeConfig.h"

#include "core/M.h"
#include "core/MainManager.h"
#include "engine/data/Class.h"
#include "level/themes/ThemeManager.h"

template class Registered<ThemeConfig>;

void ThemeConfig::Describe(Class<ThemeConfig>& table) {
    table.Field<&ThemeConfig::defaultTheme>();
    table.Field<&ThemeConfig::contentThemes>();
    table.Field<&ThemeConfig::gameplayThemes>();
}

void ThemeConfig::Init() {
    if (const auto manager = M::TM()) manager->themeConfig = this;
}

Theme* ThemeConfig::GetTheme(ContentType content) const {
    const auto found = contentThemes.find(content);
    return found != contentThemes.end() && found->second ? found->second : defaultTheme;
}

Theme* ThemeConfig::GetTheme(int location, int level, std::string_view levelLetter) const {
    auto found =
        level > 0 ? gameplayThemes.find(MainManager::MergeLevelID(location, level, levelLetter)) : gameplayThemes.end();
    if (found == gameplayThemes.end()) found = gameplayThemes.find(ToText(location));
    return found != gameplayThemes.end() && found->second ? found->second : defaultTheme;
}
