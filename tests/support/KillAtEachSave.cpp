#include "support/KillAtEachSave.h"

#include "core/M.h"
#include "data/profile/PlayerProfile.h"
#include "engine/files/Files.h"
#include "engine/files/Store.h"
#include "engine/files/StoreFile.h"
#include "support/TemporaryFolder.h"

namespace {

// SQLite's write-ahead log: a header, then a page after another, each behind a head that ends a commit or does not.
constexpr size_t LOG_HEADER = 32, FRAME_HEAD = 24, PAGE = 4096, FRAME = FRAME_HEAD + PAGE;

bool EndsCommit(std::string_view frame) { return frame.substr(4, 4) != std::string_view("\0\0\0\0", 4); }

}  // namespace

std::vector<std::string> SlotsAfterEachSave(const std::function<void()>& action) {
    const TemporaryFolder folder;
    const Files::Path file = folder.path / "player.store";
    Store::Open(file);
    M::PP()->Save();
    Store::Open(file);  // with an empty log
    action();

    const std::string pages = Files::Read(file).value(), log = Files::Read(file.string() + "-wal").value();
    std::vector<std::string> slots;
    for (size_t end = LOG_HEADER + FRAME; end <= log.size(); end += FRAME) {
        if (!EndsCommit(std::string_view(log).substr(end - FRAME))) continue;
        const Files::Path killed = folder.Write("killed.store", pages);
        folder.Write("killed.store-wal", log.substr(0, end));
        slots.push_back(std::get<std::string>(StoreFile(killed).Read().at("PlayerProfile0")));
    }
    Store::Close();
    M::PP()->Save();  // into memory again
    return slots;
}
