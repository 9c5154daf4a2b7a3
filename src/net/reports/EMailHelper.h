// Opens a mail to the makers of the game, with what they need to find a fault: the progress, the log, the last report.
#pragma once

#include "core/game.h"

namespace game {

class EMailHelper {
public:
    static constexpr const char* defaultFolder = "filesToSend";

    // The subject begins with what support knows the device by. Without an address nothing happens.
    static void sendEMail(const std::string& mailTo, const std::string& subject,
                          const std::string& body = {});
};

}
