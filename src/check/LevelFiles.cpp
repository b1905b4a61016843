/*
 * Finds what belongs to a level, starting from its row in the Levels worksheet: its scripts, its
 * layout and the main scene of its chapter. Worksheets come from the Inspection, which owns them.
 */
#include "check/LevelFiles.h"

#include "core/MainManager.h"
#include "engine/scene/Template.h"
#include "level/timeline/TimelineSheet.h"

std::string KeyOf(const SheetFile::Row& level) { return LevelId(level["#level"].text).Script(); }

const SheetFile& GameplaySheet(const Inspection& game, const SheetFile::Row& level, std::string_view name) {
    return game.Sheet(level["#gameplayDocument"].text, name);
}

std::string MainSceneOf(const Inspection& game, const SheetFile::Row& level) {
    for (const SheetFile::Row& chapter : game.MainSheet(&MainConfig::chaptersWorksheet).rows)
        if (std::ranges::count(chapter.Words("#levels"), level["#level"].text, &Mention::text) > 0)
            return chapter["#mainScene"].text;
    return {};
}

Asset<Template> LayoutOf(const SheetFile::Row& level) {
    return Resources::Load<Template>(Concat(MainManager::LEVEL_DIRECTORY_PATH, '/', level["#level"].text));
}

std::string KeywordOf(const SheetFile::Row& scriptRow) {
    // Only the event is filled in, so that the game's own code picks the keyword out of it.
    TimelineSheet::Row row;
    row.ev = scriptRow["#event"].text;
    return row.Keyword();
}

std::vector<const SheetFile*> ScriptsOf(const Inspection& game, const SheetFile::Row& level) {
    const std::string story = level["#storyDocument"].text, key = KeyOf(level);
    // The pointers are never null, even for a worksheet that is not there; ask its Exists. They
    // last no longer than `game`.
    return {&game.Sheet(story, "Intro " + key), &game.Sheet(story, "Outro " + key), &GameplaySheet(game, level, key),
            &GameplaySheet(game, level, level["#replayable"].text)};
}
