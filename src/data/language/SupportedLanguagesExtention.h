#pragma once

#include "core/C.h"

namespace SupportedLanguagesExtention {

// The languages whose numbers add up to a combined value bit by bit, the highest first. Bits that no language has are
// left out.
std::vector<C::SupportedLanguages> GetFlags(C::SupportedLanguages value);

}  // namespace SupportedLanguagesExtention
