/*
 * Sets the limits and the extra names for the four long skin enums, then instantiates their name
 * lists, which must come after those specializations.
 */
#include "ui/skins/SkinTypes.h"

using namespace Root;

template <>
constexpr int ENUM_LIMIT<ImageSkinType> = 1800;
template <>
constexpr int ENUM_LIMIT<ButtonSkinType> = 100;
template <>
constexpr int ENUM_LIMIT<TextSkinType> = 100;
template <>
constexpr int ENUM_LIMIT<PanelSkinType> = 1700;

// Value 19 already belongs to `currencyScore`, so its second name is listed by hand.
template <>
constexpr std::array ENUM_ALIASES<TextSkinType>{
    EnumEntry{"levelButtonTextLocked", static_cast<int>(TextSkinType::levelButtonTextLocked)}};

template std::span<const EnumEntry> EnumEntries<ImageSkinType>();
template std::span<const EnumEntry> EnumEntries<ButtonSkinType>();
template std::span<const EnumEntry> EnumEntries<TextSkinType>();
template std::span<const EnumEntry> EnumEntries<PanelSkinType>();
