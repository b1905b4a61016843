#pragma once

#include <string>
#include <string_view>
#include <vector>

enum class Reachability { None, Carrier, Local };

// What the game knows of the machine and asks of its desktop.
namespace Device {

// Settings, not measurements: the game is playable with no network at all.
Reachability GetReachability();  // Local unless another was set
void SetReachability(Reachability reachability);
const std::string& TimeService();  // its address; empty: the machine's own clock
void SetTimeService(std::string address);

// The language of the player's desktop, as "pt-BR"; "en-US" in tests, unless they set another.
const std::string& CultureName();
void SetCultureName(std::string name);
std::string CultureOfEnvironment();

std::string Clipboard();
void SetClipboard(std::string text);

// In the player's browser. False, with a warning, for anything but an http or https address.
bool OpenAddress(std::string_view address);
const std::vector<std::string>& OpenedAddresses();

// Only a run in a window does this. Before it, the clipboard is the game's own and no browser opens.
void ConnectToDesktop();
void Reset();

}  // namespace Device
