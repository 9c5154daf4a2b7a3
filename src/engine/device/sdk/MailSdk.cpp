/*
 * Builds the xdg-email command and a readable copy of the letter side by side, saves the copy and
 * then runs the command.
 */
#include "engine/device/sdk/MailSdk.h"

#include "engine/base/Files.h"
#include "engine/base/Log.h"
#include "engine/device/Device.h"

namespace engine {

void MailSdk::send(const std::string& to, const std::string& subject, const std::string& body,
                   const std::filesystem::path& folder) {
    std::vector<std::string> command{"xdg-email", "--utf8", "--subject", subject, "--body", body};
    std::string letter = "To: " + to + "\nSubject: " + subject + "\n";
    std::error_code error;
    // With `error` passed in, a folder that can't be opened counts as empty, and the mail goes
    // without attachments.
    for (auto& file : std::filesystem::directory_iterator(folder, error)) {
        command.insert(command.end(), {"--attach", file.path().string()});
        letter += "Attached: " + file.path().filename().string() + "\n";
    }
    command.push_back("mailto:" + to);
    error = Files::replace(Device::dataFolder() / "outbox" / "mail.txt", letter + "\n" + body);
    // A copy that can't be saved is only logged; the mail opens all the same.
    if (error) Log::warning("no outbox: " + error.message());
    Device::openWith(command);
}

}
