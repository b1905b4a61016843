/*
 * Puts together the paths and addresses of content, and wraps the reading and writing of text
 * files. Failure comes back as a plain result: false from a write, an empty list from a read, an
 * empty address while the configuration is absent.
 */
#include "core/C.h"

#include "core/M.h"
#include "core/config/ConfigManager.h"
#include "core/config/MainConfig.h"
#include "core/debug/DebugManager.h"
#include "core/delivery/CustomEngineWebRequest.h"
#include "engine/base/Strings.h"
#include "engine/files/Files.h"
#include "engine/resources/Content.h"

namespace C {

Files::Path CONTENT_PACKAGES_PATH() { return CONTENT_PACKAGES_PATH_ANDROID(); }
Files::Path CONTENT_PACKAGES_PATH_ANDROID() { return Files::Streaming(CONTENT_PACKAGES_DIR_ANDROID); }
Files::Path CONTENT_PACKAGES_PATH_IOS() { return Files::DataFolder() / CONTENT_PACKAGES_DIR_IOS; }
Files::Path CONTENT_PACKAGES_PATH_PC() { return Files::Streaming(CONTENT_PACKAGES_DIR_PC); }
Files::Path RESOURCES_PATH() { return Content::Home() / "resources"; }
Files::Path LOG_FILE_DIRECTORY() { return Files::DataFolder() / "log"; }

std::string EXTERNAL_BUNDLE_HOST_URL() {
    // Either pointer may still be null early on, and both are tested here because `BuildBundleURL`
    // tests neither.
    const auto config = M::CFG();
    return config && config->mainConfig ? BuildBundleURL(config->mainConfig->versionString) : "";
}

std::string BuildBundleURL(std::string_view versionNumber) {
    // Nothing is put between the two parts, so the configured host must end with its own
    // separator.
    return Concat(M::CFG()->mainConfig->externalBundleHostURL, versionNumber);
}

bool IsValidImageFile(std::string_view fileName) {
    // The comparison minds case: "a.png" passes, "a.PNG" does not.
    return std::ranges::any_of(SplashScreenImageFormats, [&](auto ending) { return fileName.ends_with(ending); });
}

bool WriteToFile(std::string_view line, const std::filesystem::path& directory, std::string_view fileName,
                 bool append) {
    // The line end is added here, so that lines appended one after another stay apart.
    const FileResult written = (append ? Files::Append : Files::Write)(directory / fileName, Concat(line, '\n'));
    if (!written) DebugManager::LogError(written.error);
    return static_cast<bool>(written);
}

std::vector<std::string> ReadLinesFromFile(const std::filesystem::path& file) {
    // An unreadable file counts as empty text, so the caller cannot tell the two apart.
    return Split(Files::Read(file).value_or(""), '\n');
}

std::shared_ptr<CustomEngineWebRequest> ReadFromFile(std::string path) {
    auto request = std::make_shared<CustomEngineWebRequest>();
    request->Load(std::move(path), false);
    return request;
}

}  // namespace C
