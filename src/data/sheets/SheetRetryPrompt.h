#pragma once

// Asks the player whether to try again after a worksheet was refused.
namespace SheetRetryPrompt {

// The main sheets are read before there is an interface, so the question waits for it; it is asked once for all
// the worksheets that are refused until then.
void Request();

}  // namespace SheetRetryPrompt
