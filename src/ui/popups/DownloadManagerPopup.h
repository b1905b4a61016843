#pragma once

#include <string>

#include "ui/RaisedPopup.h"

class Slider;
enum class DownloadType;

// Shows a download while it runs, above the other popups.
class DownloadManagerPopup : public RaisedPopup {
public:
    // The texts are translation keys. With `disableClosing` it has no buttons, and only the download closes it.
    using RaisedPopup::Open;
    void Open(DownloadType downloadType, float currentProgress, bool disableClosing, std::string headerKey,
              std::string messageKey);
    void SetProgress(float percent, bool forceValue = false);  // from 0 to 1; only when forced does it move back

    void OnAccept();  // the download goes on out of sight
    void OnCancel();  // the popup stays until the download has cleaned up

    void Init() override;
    bool Escape() override;

    Ref<Button> acceptButton, declineButton;  // neither is a close button
    Ref<Slider> progressSlider;               // may be none
    Ref<Root::Text> downloadMessage;

    static void Describe(Class<DownloadManagerPopup>& table);

private:
    void Report(bool canceled) const;

    DownloadType _downloadType{};
};
