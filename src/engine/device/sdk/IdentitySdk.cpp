#include "engine/device/sdk/IdentitySdk.h"

#include "engine/base/Files.h"
#include "engine/base/Text.h"
#include "engine/device/Device.h"

namespace engine {

// Each link has a file of its own, named by its time, so that none gets lost while another one is written or read.
bool IdentitySdk::handOver(const std::string& link, const std::filesystem::path& folder) {
    auto now = std::chrono::system_clock::now().time_since_epoch().count();
    return !Files::replace(folder / Text::format("link-{0}.txt", now), link);
}

std::string IdentitySdk::takePendingLink() {
    if (!pendingLink.empty()) return std::exchange(pendingLink, {});
    std::filesystem::path oldest;
    std::error_code ignored;
    for (auto& file : std::filesystem::directory_iterator(Device::dataFolder(), ignored)) {
        auto& path = file.path();
        bool isLink = path.extension() == ".txt" && path.stem().string().starts_with("link");
        if (isLink && (oldest.empty() || path < oldest)) oldest = path;
    }
    if (oldest.empty()) return "";
    std::string link = Files::read(oldest).value_or("");
    return std::filesystem::remove(oldest, ignored) ? link : ""; // or it would come for ever
}

}
