/*
 * Hands the described path to the VideoPlayerController found in the scenes; without one, a call
 * does nothing.
 */
#include "tools/spare/TestVideoRunner.h"

#include "app/video/VideoPlayerController.h"
#include "engine/scene/Scenes.h"

namespace game {

DESCRIBE(TestVideoRunner) {
    d.base<Scriptlet>();
    d.field("path", &TestVideoRunner::path);
    d.call("Run", &TestVideoRunner::run);
}

void TestVideoRunner::run() {
    if (auto player = Scenes::find<VideoPlayerController>()) player->play(path);
}

}
