#pragma once

namespace game {

// For code that loads from bundles through ILoadedBundles.
void startBundles();

}
