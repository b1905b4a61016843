/*
 * Moves save slots between memory and the store, and keeps damaged text from being overwritten. At
 * the start the constructor writes out texts still waiting for disk room, brings mended files
 * back, reads the slots and notes the players whose slot was lost. Later changes go through Save,
 * which encodes all slots in one go. SelectSlot reads a slot again from the store, so whatever
 * must survive a selection has to be saved before it.
 */
#include "core/C.h"
#include "core/EventManager.h"
#include "core/M.h"
#include "core/config/ConfigManager.h"
#include "data/profile/KeyStoreX.h"
#include "data/profile/ProfileContent.h"
#include "data/profile/Slot.h"
#include "engine/base/Log.h"
#include "engine/files/Files.h"
#include "level/LevelManager.h"
#include "meta/achievements/AchievementsConfig.h"
#include "meta/achievements/StoryAchievementsConfig.h"
#include "ui/UIManager.h"
#include "ui/popups/ChangeProfilePopup.h"
#include "ui/popups/NewProfilePopup.h"

namespace {

constexpr auto VERSION_KEY = "version", VERSION = "1";
constexpr auto SELECTED_SLOT_KEY = "selectedSlot";

// The constructor finds the saves by this key, and PutAsideWhatWaits looks for the same prefix.
// Changing it would leave existing saves unread.
std::string SlotKey(int slotIndex) { return Concat("PlayerProfile", slotIndex); }
std::string NameKey(int slotIndex) { return Concat("PlayerName", slotIndex); }  // tells whose slot was lost

// Beside the store.
Files::Path FileOf(std::string_view key) {
    // Without a store file the name falls back to "store" in the data folder. The key
    // PlayerProfile0 then gives the file store.PlayerProfile0.txt.
    const Files::Path store = Store::File().empty() ? Files::DataFolder() / "store" : Store::File();
    return Concat(store.string(), '.', key, ".txt");
}

// The key is named after the text, so that the same text is put aside, and told of, only once. A text that finds no
// room on the disk waits in the store, where the next save holds it together with what took its place.
void PutAside(int slotIndex, const std::string& text, Log::Level level, std::string_view why) {
    // The dash sets such a key apart from a slot's plain key. PutAsideWhatWaits relies on it.
    const std::string key = Concat(SlotKey(slotIndex), '-', std::hash<std::string>()(text));
    const Files::Path file = FileOf(key);
    if (Files::Exists(file) || Store::Has(key)) return;
    const std::string what = Concat("Save slot ", slotIndex, ' ', why);
    const FileResult written = Files::Write(file, text);
    if (written) return Log::Write(level, Concat(what, ". Its text was put aside as ", file.string()));
    Store::SetText(key, text);
    Log::Error(what, ". Its text waits in the store until it can be put aside: ", written.error);
}

void PutAsideWhatWaits() {
    for (const std::string& key : Store::Keys()) {
        if (!key.starts_with("PlayerProfile") || !Contains(key, "-")) continue;
        // The text leaves the store only after it was written. If the disk is still full, it waits
        // for the next start.
        if (!Files::Write(FileOf(key), Store::GetText(key))) continue;
        Log::Warning(key, " has room on the disk now. Its text was put aside as ", FileOf(key).string());
        Store::Delete(key);
    }
}

// A text that was put aside, and mended by hand, returns under the slot's plain name. Should it stay there, it would
// take the place of all that is played until the next start.
void BringBack(int slotIndex) {
    const std::string key = SlotKey(slotIndex), stored = Store::GetText(key);
    const Files::Path file = FileOf(key);
    const auto mended = Files::Read(file);
    if (!mended) return;
    // The file stays where it is and the slot keeps its stored text.
    if (!C::DeserializeJson(*mended)) return Log::Error(file.string(), " is no JSON object, and is not brought back.");
    // The stored text is put aside before it is replaced, unless the file says the same.
    if (!stored.empty() && stored != *mended)
        PutAside(slotIndex, stored, Log::Level::Warning, Concat("gives way to ", file.filename().string()));
    Store::SetText(key, *mended);
    // The order matters: the file may go only when the store has reached the disk, or a failed
    // write would lose both. If either step fails, the old text is set back.
    if (Store::Flush() && Files::Delete(file)) return;
    Store::SetText(key, stored);
    Log::Error(file.string(), " could not be brought back, and is tried again at the next start.");
}

void LoadAchievements() {
    const Ref<ConfigManager> configs = M::CFG();
    if (configs->achievementConfig && configs->achievementConfig->initialized)
        configs->achievementConfig->LoadAchievements();
    if (configs->storyAchievementsConfig && configs->storyAchievementsConfig->initialized)
        configs->storyAchievementsConfig->LoadAchievements();
}

void AskForNewProfile() {
    const Ref<UIManager> ui = M::UI();
    if (ui->changeProfilePopup) ui->changeProfilePopup->Close();
    if (ui->newProfilePopup) ui->newProfilePopup->Open();
}

}  // namespace

PlayerProfile::PlayerProfile() : _firstLaunch(KeyStoreX::GetBool(C::FIRST_LAUNCH_KEY, true)) {
    PutAsideWhatWaits();
    // A gap among the stored slots becomes a blank slot, so that those behind it keep their keys.
    int count = 1;
    // Slots 0 and 2 with text give a count of 3, and slot 1 becomes blank. BringBack runs first,
    // so that a slot that exists only as a mended file is counted too. The count starts at 1, so
    // there is a slot to select even with an empty store.
    for (int slotIndex = 0; slotIndex < MAX_SLOTS; ++slotIndex) {
        BringBack(slotIndex);
        if (!Store::GetText(SlotKey(slotIndex)).empty()) count = slotIndex + 1;
    }
    for (int slotIndex = 0; slotIndex < MAX_SLOTS; ++slotIndex) {
        if (slotIndex < count) AddSlot(Slot::BLANK_NAME);
        // The test of the count comes first, because ReadSlot needs the slot to exist in memory.
        const bool isRead = slotIndex < count && ReadSlot(slotIndex);
        const std::string player = Store::GetText(NameKey(slotIndex));
        // A name without any text is also a trace of a player, and so counts as a lost slot. Save
        // deletes the names behind the last slot, so deleted slots are not taken for lost ones.
        const bool wasPlayed = !player.empty() || !Store::GetText(SlotKey(slotIndex)).empty();
        if (!isRead && wasPlayed) _lostPlayers.push_back(player == Slot::BLANK_NAME ? "" : player);
    }
    // The store lost something that no slot accounts for, so one nameless entry stands for it.
    if (_lostPlayers.empty() && Store::HasLostValues()) _lostPlayers.emplace_back();

    // The next save makes the slots readable, and the game may end before anybody is told.
    if (!_lostPlayers.empty())
        Store::SetText(Slot::LOST_PLAYERS_KEY, Join(_lostPlayers, "\n"));
    else if (Store::Has(Slot::LOST_PLAYERS_KEY))
        _lostPlayers = Split(Store::GetText(Slot::LOST_PLAYERS_KEY), '\n');
}

PlayerProfile::~PlayerProfile() = default;

bool PlayerProfile::ReadSlot(int slotIndex) {
    const std::string text = Store::GetText(SlotKey(slotIndex));
    const Slot::Reading reading = _slots[slotIndex]->Decode(text);
    if (reading == Slot::Reading::Unreadable)
        PutAside(slotIndex, text, Log::Level::Error, "is damaged and cannot be read");
    else if (reading == Slot::Reading::Partial)
        PutAside(slotIndex, text, Log::Level::Warning, "is damaged in places");
    // A partly damaged slot counts as read, as its remaining parts are in use. An empty text does
    // not.
    return !text.empty() && reading != Slot::Reading::Unreadable;
}

// A game without levels is a broken installation, and the saves are left for the day it is mended.
bool PlayerProfile::MayWriteSlots() {
    if (!ProfileContent::LevelRows().empty()) return true;
    // exchange makes the error appear once, however often a save is tried.
    if (!std::exchange(_toldOfMissingLevels, true))
        Log::Error("The Levels worksheet has no rows. Until it has, no save slot is written or deleted.");
    return false;
}

// Runs several changes with one save at the end. A nested call finds the flag already true and
// restores it to true, so its own Save returns at once and only the outermost call writes. If the
// changes throw, the flag is restored and nothing is saved here, but what was already changed
// stays changed in memory.
void PlayerProfile::SaveAsOne(const std::function<void()>& changes) {
    const bool isPartOfMore = std::exchange(_holdsSavesBack, true);
    try {
        changes();
    } catch (...) {
        _holdsSavesBack = isPartOfMore;
        throw;
    }
    _holdsSavesBack = isPartOfMore;
    Save();
}

void PlayerProfile::Save(bool cleanFirst) {
    if (_holdsSavesBack) return;
    if (MayWriteSlots()) {
        for (const auto& slot : _slots)
            if (slot->HasOutdatedLevels()) slot->FitToContent();
        Store::SetText(VERSION_KEY, VERSION);
        Store::SetInt(SELECTED_SLOT_KEY, _selectedSlot);
        KeyStoreX::SetBool(C::FIRST_LAUNCH_KEY, _firstLaunch);
        for (int slotIndex = 0; slotIndex < MAX_SLOTS; ++slotIndex) {
            if (slotIndex < GetSlotsCount()) {
                Store::SetText(SlotKey(slotIndex), _slots[slotIndex]->Encode());
                Store::SetText(NameKey(slotIndex), _slots[slotIndex]->name);
            } else {
                Store::Delete(NameKey(slotIndex));
                // After a deletion the later slots move down one key. With three slots and slot 1
                // deleted, the old slot 2 is written under key 1, and key 2 has to go or it would
                // return at the next start.
                if (cleanFirst) Store::Delete(SlotKey(slotIndex));
            }
        }
    }
    // Runs even when the slots may not be written, since the store holds other values too, such as
    // the list of lost players.
    Store::Flush();
}

void PlayerProfile::InitSlots() {
    _slots.clear();
    _selectedSlot = 0;
    AddSlot(Slot::BLANK_NAME);
}

void PlayerProfile::ResetAll() {
    if (!MayWriteSlots()) return;
    InitSlots();
    // Must come before SelectSlot, which would otherwise read the old text back into the new blank
    // slot.
    Save(true);
    SelectSlot(0);
}

void PlayerProfile::AddSlot(std::string_view name) {
    if (AvailableSlots()) _slots.push_back(std::make_unique<Slot>(name));
}

void PlayerProfile::DeleteSlot(int slotIndex) {
    if (!MayWriteSlots()) return;
    if (slotIndex < 0 || slotIndex >= GetSlotsCount()) return Save(true);
    // One slot has to remain for GetSelectedSlot, so deleting the last one resets it and asks for
    // a new profile.
    if (GetSlotsCount() == 1) {
        ResetAll();
        return AskForNewProfile();
    }

    // The new number is saved with the deletion, so that no start finds one without the other.
    const bool playerChanges = slotIndex == _selectedSlot;
    _slots.erase(_slots.begin() + slotIndex);
    // With slot 2 of three selected, deleting slot 0 moves the number to 1, so the same player
    // stays selected. Deleting slot 2 itself leaves two slots, and the number falls back to 1.
    if (slotIndex < _selectedSlot || _selectedSlot == GetSlotsCount()) --_selectedSlot;
    Save(true);
    if (playerChanges) SelectSlot(_selectedSlot);
}

void PlayerProfile::SelectSlot(int slotIndex) {
    if (slotIndex < 0 || slotIndex >= GetSlotsCount()) return;
    ReadSlot(slotIndex);
    // Set before the achievements are loaded and the event is sent, so that GetCurrentName already
    // gives the new player.
    _selectedSlot = slotIndex;
    LoadAchievements();
    M::EM()->OnPlayerProfileSelected(GetCurrentName());
    ClearAfterChangeSlot();
}

void PlayerProfile::SelectLastSlot() { SelectSlot(GetSlotsCount() - 1); }

void PlayerProfile::SelectStoredSlot() {
    const int stored = Store::GetInt(SELECTED_SLOT_KEY);
    // A stored number that no longer fits the slots falls back to the first one.
    SelectSlot(stored >= 0 && stored < GetSlotsCount() ? stored : 0);
}

void PlayerProfile::ClearAfterChangeSlot() { M::LM()->levelId.clear(); }

std::string PlayerProfile::GetCurrentName() const { return GetSelectedSlot().name; }
void PlayerProfile::SetCurrentName(std::string_view name) { GetSelectedSlot().name = name; }
bool PlayerProfile::IsNameless() const { return GetSelectedSlot().name == Slot::BLANK_NAME; }

std::vector<std::string> PlayerProfile::GetSlotsNames() const {
    std::vector<std::string> names;
    for (const auto& slot : _slots) names.push_back(slot->name);
    return names;
}
