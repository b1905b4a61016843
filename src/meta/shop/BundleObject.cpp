#include "meta/shop/BundleObject.h"

#include "core/C.h"
#include "core/M.h"
#include "data/language/LangManager.h"
#include "data/records/BoosterData.h"
#include "engine/data/Class.h"
#include "engine/graphics/Sprite.h"
#include "engine/tweens/Tweens.h"
#include "level/BoosterManager.h"
#include "meta/shop/BoosterDescriptionTooltip.h"
#include "meta/shop/ShopOffers.h"
#include "presentation/hud/BoosterObject.h"
#include "ui/UIManager.h"
#include "ui/widgets/Button.h"
#include "ui/widgets/Image.h"
#include "ui/widgets/Text.h"

template class Registered<BundleObject>;
template class Registered<KitBundleObject>;
template class Registered<BoosterBundleObject>;

namespace {

struct PricePicture {
    const char* currencyCode;
    const char* image;
};
constexpr PricePicture PRICE_PICTURES[] = {{PurchaseManager::PREMIUM_CURRENCY_CODE, "F2P/diamond"},
                                           {PurchaseManager::REAL_CURRENCY_CODE, "Art/Icons/cash"}};

Asset<Sprite> ImageOf(std::string_view currencyCode) {
    const auto* const found = std::ranges::find(PRICE_PICTURES, currencyCode, &PricePicture::currencyCode);
    return found == std::end(PRICE_PICTURES) ? nullptr : Resources::Load<Sprite>(found->image);
}

// "0.99", as it is written in the player's language.
std::string PriceText(const std::string& price) { return ReplaceAll(price, ".", M::LANG()->Item("ui_decimal_point")); }

}  // namespace

void BundleObject::Describe(Class<BundleObject>& table) {
    table.Field<&BundleObject::buyButton>();
    table.Field<&BundleObject::priceImage>();
    table.Field<&BundleObject::bundleImage>();
    table.Field<&BundleObject::tagPanel>();
    table.Field<&BundleObject::nameLabel>();
    table.Field<&BundleObject::amountLabel>();
}

void BundleObject::Init(const BundleData& bundle, std::function<void()> onBuy) {
    buyButton->onClick.Set(this, std::move(onBuy));
    buyButton->object->SetActive(bundle.cost.has_value());
    buyButton->text->SetText(PriceText(bundle.price));
    priceImage->sprite = ImageOf(bundle.currencyCode);
    tagPanel->SetActive(!bundle.tag.empty());
    if (auto* const label = tagPanel->FindBelow<Root::Text>(Reach::Everything)) label->SetKey(bundle.tag);
    if (bundleImage && !bundle.spriteName.empty())
        bundleImage->sprite = Resources::Load<Sprite>(Concat("Shop/", bundle.spriteName));
    if (nameLabel) nameLabel->SetKey(bundle.displayName);
    ShowContent(bundle);
}

void BundleObject::OnEnabled() { object->SetScale({0, 0}); }

void BundleObject::Show() { Tweens::Scale(object, {1, 1}, {.seconds = .4f, .ease = Ease::OutBack, .realTime = true}); }

// A currency, and how much of it.
void BundleObject::ShowContent(const BundleData& bundle) {
    if (!amountLabel || bundle.amounts.empty()) return;
    amountLabel->SetText(ToText(bundle.amounts.begin()->second));
}

void KitBundleObject::Describe(Class<KitBundleObject>& table) {
    table.Base<BundleObject>();
    table.Field<&KitBundleObject::itemPanelTemplate>();
    table.Field<&KitBundleObject::kitContent>();
}

void KitBundleObject::ShowContent(const BundleData& kit) {
    for (const auto& [key, amount] : kit.amounts) {
        if (key == PurchaseManager::PREMIUM_CURRENCY_CODE) {
            amountLabel->SetText(ToText(amount));
            continue;
        }
        Object* const panel = itemPanelTemplate->Copy(kitContent);
        const BoosterData* const booster = BoosterManager::GetBoosterData(key);
        Needed(panel->FindBelow<Image>()).sprite =
            booster ? booster->icon
                    : Resources::Load<Sprite>(Concat(C::CURRENCY_IMAGE_PATH, '/', C::HEART_IMAGE_PATH, '+', amount));
        Needed(panel->FindBelow<Root::Text>()).SetText(booster ? ToText(amount) : "");
    }
}

void BoosterBundleObject::Describe(Class<BoosterBundleObject>& table) {
    table.Base<BundleObject>();
    table.Field<&BoosterBundleObject::boosterObject>();
}

void BoosterBundleObject::ShowContent(const BundleData& bundle) {
    for (const auto& [id, amount] : bundle.amounts) {
        const BoosterData* const booster = BoosterManager::GetBoosterData(id);
        const auto explain = [booster] {
            M::UI()->descriptionPopup->Open(booster->displayName, booster->id, booster->description);
        };
        boosterObject->Init(id, explain, {.countBox = true});
        amountLabel->SetText(Concat(M::LANG()->Item("ui_buy"), ' ', amount));
    }
}

void BoosterBundleObject::Refresh() { boosterObject->Refresh(); }
