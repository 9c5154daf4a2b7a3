#include "engine/device/sdk/IdentitySdk.h"

#include "engine/base/Files.h"
#include "engine/device/Device.h"

namespace engine {

static std::filesystem::path fileIn(const std::filesystem::path& folder) { return folder / "link.txt"; }

bool IdentitySdk::handOver(const std::string& link, const std::filesystem::path& folder) {
    return !Files::replace(fileIn(folder), link);
}

std::string IdentitySdk::takePendingLink() {
    if (!pendingLink.empty()) return std::exchange(pendingLink, {});
    auto file = fileIn(Device::dataFolder());
    std::string link = Files::read(file).value_or("");
    std::error_code ignored;
    if (!link.empty()) std::filesystem::remove(file, ignored);
    return link;
}

}
