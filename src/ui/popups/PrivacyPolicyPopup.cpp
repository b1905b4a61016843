#include "ui/popups/PrivacyPolicyPopup.h"

#include "engine/data/Class.h"

template class Registered<PrivacyPolicyPopup>;
