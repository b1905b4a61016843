/*
 * Records the privacy policy as accepted, then listens for content changes and counts in the store
 * how often the player came back from a gameplay to the map with a rate-us prompt due. The scene
 * supplies the levels, links and switches through the described fields. No prompt is opened here;
 * only the count moves.
 */
#include "core/config/DefaultPublishingManager.h"

#include "core/C.h"
#include "core/EventManager.h"
#include "core/M.h"
#include "data/profile/LevelData.h"
#include "engine/data/Class.h"
#include "engine/device/Device.h"
#include "engine/files/Store.h"

template class Registered<DefaultPublishingManager>;
template class Registered<DefaultMobilePublishingManager>;

void LinkButtonParams::Describe(Class<LinkButtonParams>& table) {
    table.Field<&LinkButtonParams::text>();
    table.Field<&LinkButtonParams::link>();
}

void DefaultPublishingManager::RateUsLevel::Describe(Class<RateUsLevel>& table) {
    table.Field<&RateUsLevel::levelId>();
    table.Field<&RateUsLevel::requiredStars>();
}

void DefaultPublishingManager::Describe(Class<DefaultPublishingManager>& table) {
    table.Field<&DefaultPublishingManager::requirePrivacyPolicy>();
    table.Field<&DefaultPublishingManager::showLanguageButton>();
    table.Field<&DefaultPublishingManager::showFacebookButton>();
    table.Field<&DefaultPublishingManager::socialPageAddress>();
    table.Field<&DefaultPublishingManager::rateUsAfterLevels>();
    table.Field<&DefaultPublishingManager::privacyPolicyParams>();
}

void DefaultPublishingManager::Init() {
    // By the contract of `Init`, consent has been given or is not needed by now, so nothing is
    // asked.
    C::SetPrivacyPolicyAccepted(true);
    M::EM()->ContentLoaded.Subscribe(this, &DefaultPublishingManager::OnContentLoaded);
}

void DefaultPublishingManager::OpenFacebook() { Device::OpenAddress(socialPageAddress); }

void DefaultPublishingManager::OnContentLoaded(ContentType type, ContentType sourceContentType,
                                               const std::string& levelID) {
    if (type != ContentType::MapMenu || sourceContentType != ContentType::GamePlay) return;
    if (!ShouldShowRateUs(levelID)) return;
    const int count = Store::GetInt(SAVED_RATE_US_COUNT);
    // The count stops at the number of entries: with 3 of them it goes 0, 1, 2, 3 and stays.
    // Finishing the same due level again counts too.
    if (count < std::ssize(rateUsAfterLevels)) Store::SetInt(SAVED_RATE_US_COUNT, count + 1);
}

bool DefaultPublishingManager::ShouldShowRateUs(std::string_view levelID) const {
    const auto saved = M::PP()->GetLevelData(levelID);
    const auto hasStar = [&](int star) {
        // Stars are numbered from 1 but stored from 0, and -1 stands for one not reached: star 3
        // reads `stars[2]` and needs at least three entries. Without saved data no star counts.
        return saved && star >= 1 && star <= std::ssize(saved->stars) && saved->stars[star - 1] != -1;
    };
    return std::ranges::any_of(rateUsAfterLevels, [&](const RateUsLevel& due) {
        // An entry that asks for 0 stars is due even when the level has no saved data.
        return due.levelId == levelID && (due.requiredStars == 0 || hasStar(due.requiredStars));
    });
}
