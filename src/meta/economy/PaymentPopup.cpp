#include "meta/economy/PaymentPopup.h"

#include "engine/data/Class.h"

template class Registered<PaymentPopup>;
