/*
 * Applies a Look to the widgets of one mark. Show sets all three parts each time, so no lock or
 * goal of an earlier level remains.
 */
#include "map/results/BriefingStar.h"

#include "engine/data/Class.h"
#include "engine/widgets/Image.h"
#include "ui/widgets/Text.h"

template class Registered<BriefingStar>;

void BriefingStar::Describe(Class<BriefingStar>& table) {
    table.Field<&BriefingStar::icon>();
    table.Field<&BriefingStar::lockIcon>();
    table.Field<&BriefingStar::goalPanel>();
    table.Field<&BriefingStar::caption>();
}

void BriefingStar::Show(Look look) {
    icon->overrideSprite = std::move(look.won);
    lockIcon->SetActive(look.locked);
    goalPanel->SetActive(look.isGoal);
}

// Plain text, such as the best score, goes through SetKey too.
void BriefingStar::SetCaption(std::string keyOrText) { caption->SetKey(std::move(keyOrText)); }
