#pragma once

#include <filesystem>
#include <string>
#include <string_view>
#include <vector>

// Values by key that outlast the run. Changes are kept in memory until `Flush`, which writes all of them or none,
// whenever the process is killed. Until a file is opened, as in tests, the store lives in memory alone.
namespace Store {

// Closes the file before it and takes the values of this one; a relative path is within the data folder. A damaged
// or missing file is rebuilt from what can be rescued, with a warning. False, with nothing touched, while another
// process has the store open.
bool Open(const std::filesystem::path& file);
void Close();                  // flushes, and forgets every value
std::filesystem::path File();  // empty while it lives in memory alone
bool HasLostValues();          // the file and its spare were both damaged, and what was in neither is gone

// The fallback also answers for a value of another type.
int GetInt(std::string_view key, int fallback = 0);
float GetFloat(std::string_view key, float fallback = 0);
std::string GetText(std::string_view key, std::string_view fallback = {});
bool Has(std::string_view key);
std::vector<std::string> Keys();  // in order of their bytes

void SetInt(std::string_view key, int value);
void SetFloat(std::string_view key, float value);
void SetText(std::string_view key, std::string value);
void Delete(std::string_view key);
void Wipe();

// A failure is logged, and its changes are tried again with the next flush. So is a file that could not be opened,
// but one that then holds other values than the run began with is never written over.
bool Flush();
bool HasFailed();  // the last flush has

}  // namespace Store
