/*
 * Scores a device by a weighted sum: 2000 MHz, 1920x1080 pixels, 1000 MB of graphics memory and
 * 4000 MB of memory give 20 + 207 + 10 + 20 = 257.
 */
#include "core/util/PerformanceEstimater.h"

#include "engine/device/Device.h"
#include "engine/device/Screen.h"

namespace game {

int PerformanceEstimater::getLevel() {
    using engine::Device;
    int pixels = int(engine::Screen::size().x * engine::Screen::size().y);
    return int(float(Device::cpuMhz() / 100 + pixels / 10000) + float(Device::graphicsMemoryMb()) / 100 +
               float(Device::memoryMb()) / 200);
}

}
