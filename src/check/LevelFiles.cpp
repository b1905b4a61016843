#include "check/LevelFiles.h"

#include "core/MainManager.h"

std::string KeyOf(const SheetFile::Row& level) {
    const auto parts = MainManager::SplitLevelID(level["#level"].text);
    return parts.levelNo + parts.levelLetter;
}

const SheetFile& GameplaySheet(const Inspection& game, const SheetFile::Row& level, std::string_view name) {
    return game.Sheet(level["#gameplayDocument"].text, name);
}

std::vector<const SheetFile*> ScriptsOf(const Inspection& game, const SheetFile::Row& level) {
    const std::string story = level["#storyDocument"].text, key = KeyOf(level);
    return {&game.Sheet(story, "Intro " + key), &game.Sheet(story, "Outro " + key), &GameplaySheet(game, level, key),
            &GameplaySheet(game, level, level["#replayable"].text)};
}
