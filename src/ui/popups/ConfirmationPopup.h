#pragma once

#include <functional>

#include "ui/Popup.h"

// Asks the player a question, or tells something that needs an answer.
class ConfirmationPopup : public Popup {
public:
    using Action = std::function<void()>;

    using Popup::Open;
    void Open(Action onConfirm, Action onDecline, std::string title, std::string message, std::string confirm,
              std::string cancel);
    void Confirm();
    void Decline();

private:
    Action _onConfirm, _onDecline;
};
