#pragma once

#include <cstddef>
#include <string_view>

// By hand, since the compiler takes many times as long over the searches of `string_view`.
constexpr std::string_view NameAtEndOf(const char* signature, size_t end) {
    size_t start = end;
    for (; signature[start - 1] != ':'; --start)
        if (signature[start - 1] == ')' || signature[start - 1] == ' ') return {};
    return {signature + start, end - start};
}

// "Left" for Align::Left, and "title" for &Popup::title; empty for a value without a name. The compiler spells the
// argument "…VALUE = Align::Left]", or "…VALUE = (Align)7]" when it has none.
template <auto VALUE>
constexpr auto SpeltName() {
    return NameAtEndOf(__PRETTY_FUNCTION__, sizeof __PRETTY_FUNCTION__ - sizeof "]");
}
