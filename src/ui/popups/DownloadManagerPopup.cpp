#include "ui/popups/DownloadManagerPopup.h"

#include "core/EventManager.h"
#include "core/M.h"
#include "core/delivery/DownloadManager.h"
#include "engine/data/Class.h"
#include "engine/widgets/controls/Button.h"
#include "engine/widgets/controls/Slider.h"
#include "ui/widgets/Text.h"

template class Registered<DownloadManagerPopup>;

void DownloadManagerPopup::Describe(Class<DownloadManagerPopup>& table) {
    table.Base<Popup>();
    table.Field<&DownloadManagerPopup::acceptButton>();
    table.Field<&DownloadManagerPopup::declineButton>();
    table.Field<&DownloadManagerPopup::progressSlider>();
    table.Field<&DownloadManagerPopup::downloadMessage>();
}

void DownloadManagerPopup::Open(DownloadType downloadType, float currentProgress, bool disableClosing,
                                std::string headerKey, std::string messageKey) {
    _downloadType = downloadType;
    header->SetKey(std::move(headerKey));
    downloadMessage->SetKey(std::move(messageKey));
    SetProgress(currentProgress, true);
    Open();
    SetOnTop();
    for (const Ref<Button>& button : {acceptButton, declineButton}) {
        button->object->SetActive(!disableClosing);
        button->interactable = true;
    }
}

void DownloadManagerPopup::SetProgress(float percent, bool forceValue) {
    if (progressSlider) progressSlider->SetValue(forceValue ? percent : std::max(progressSlider->GetValue(), percent));
}

void DownloadManagerPopup::OnAccept() {
    Report(false);
    Close();
}

// There is no second answer to give while the download stops.
void DownloadManagerPopup::OnCancel() {
    acceptButton->interactable = declineButton->interactable = false;
    Report(true);
    M::DWM()->RequestDownloadAbort();
}

void DownloadManagerPopup::Init() {
    SetProgress(0, true);
    declineButton->onClick.Subscribe(this, &DownloadManagerPopup::OnCancel);
    acceptButton->onClick.Subscribe(this, &DownloadManagerPopup::OnAccept);
    Popup::Init();
}

bool DownloadManagerPopup::Escape() { return acceptButton->object->IsActiveSelf() && Popup::Escape(); }

void DownloadManagerPopup::Report(bool canceled) const {
    M::EM()->OnDownloadPopupClosed("progress", _downloadType, DownloadManager::ConnectionType(), canceled);
}
