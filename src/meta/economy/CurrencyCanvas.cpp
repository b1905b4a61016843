#include "meta/economy/CurrencyCanvas.h"

#include "engine/data/Class.h"

template class Registered<CurrencyCanvas>;

void CurrencyCanvas::Show(bool, bool) { object->SetActive(true); }
void CurrencyCanvas::ShowSimple(const std::vector<PurchaseManager::PriceCurrency>&) { object->SetActive(true); }
void CurrencyCanvas::Hide() { object->SetActive(false); }
