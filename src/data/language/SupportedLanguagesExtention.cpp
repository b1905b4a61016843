/*
 * Splits a number by counting down from the value of the last enum entry; a part that fits gives
 * up its bits, so no two parts share one.
 */
#include "data/language/SupportedLanguagesExtention.h"

#include "engine/base/Enum.h"

std::vector<C::SupportedLanguages> SupportedLanguagesExtention::GetFlags(C::SupportedLanguages value) {
    std::vector<C::SupportedLanguages> members;
    int remainder = static_cast<int>(value);
    for (int bits = EnumEntries<C::SupportedLanguages>().back().value; bits > 0; --bits) {
        if ((remainder & bits) != bits) continue;
        members.push_back(static_cast<C::SupportedLanguages>(bits));
        remainder &= ~bits;
    }
    return members;
}
