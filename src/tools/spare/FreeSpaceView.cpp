#include "tools/spare/FreeSpaceView.h"

#include "core/log/DebugModel.h"
#include "engine/base/Text.h"
#include "engine/device/Device.h"

namespace game {

DESCRIBE(FreeSpaceView) {
    d.base<Scriptlet>();
    d.field("label", &FreeSpaceView::label);
}

void FreeSpaceView::onStart() {
    if (!DebugModel::showDebugUI) return destroy(node());
    std::error_code error;
    auto space = std::filesystem::space(Device::dataFolder(), error);
    if (error) return;
    constexpr uintmax_t megabyte = 1 << 20;
    label->text = Text::format("F: {0} O: {1} T: {2}", space.free / megabyte,
                               (space.capacity - space.free) / megabyte, space.capacity / megabyte);
}

}
