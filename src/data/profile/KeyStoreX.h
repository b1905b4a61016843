#pragma once

#include "engine/files/Store.h"

// The store's typed values, and flags, which it keeps as 0 and 1.
namespace KeyStoreX {

using Store::GetFloat, Store::GetInt, Store::GetText;
using Store::SetFloat, Store::SetInt, Store::SetText;

inline bool GetBool(std::string_view key, bool fallback = false) { return GetInt(key, fallback) != 0; }
inline void SetBool(std::string_view key, bool value) { SetInt(key, value); }

}  // namespace KeyStoreX
