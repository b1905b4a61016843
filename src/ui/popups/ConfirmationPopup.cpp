#include "ui/popups/ConfirmationPopup.h"

#include "engine/data/Class.h"

template class Registered<ConfirmationPopup>;

void ConfirmationPopup::Open(Action onConfirm, Action onDecline, std::string, std::string, std::string, std::string) {
    _onConfirm = std::move(onConfirm);
    _onDecline = std::move(onDecline);
    Open();
}

void ConfirmationPopup::Confirm() {
    if (const Action action = std::exchange(_onConfirm, {})) action();
}

void ConfirmationPopup::Decline() {
    if (const Action action = std::exchange(_onDecline, {})) action();
    Close();
}
