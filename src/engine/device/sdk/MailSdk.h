// Opens a mail for the player to send, with all files of a folder. This stand-in also lays it into the folder "outbox"
// beside the progress.
#pragma once

#include <filesystem>

namespace engine {

class MailSdk {
public:
    virtual ~MailSdk() = default;
    virtual void send(const std::string& to, const std::string& subject, const std::string& body,
                      const std::filesystem::path& folder);
};

}
