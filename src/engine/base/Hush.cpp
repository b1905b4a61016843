#include "engine/base/Hush.h"

#include <fcntl.h>
#include <unistd.h>

Hush::Hush() : _standardError(fcntl(STDERR_FILENO, F_DUPFD_CLOEXEC, 0)) {
    const int nowhere = _standardError < 0 ? -1 : open("/dev/null", O_WRONLY | O_CLOEXEC);
    if (nowhere < 0) return;
    dup2(nowhere, STDERR_FILENO);
    close(nowhere);
}

Hush::~Hush() {
    if (_standardError < 0) return;
    dup2(_standardError, STDERR_FILENO);
    close(_standardError);
}
