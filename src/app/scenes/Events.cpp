/*
 * Gives the fields of the scene events the names they are described by, whose capitals differ from
 * those of the members. SceneLoadingFinished inherits the description of SceneLoadingStarted.
 */
#include "app/scenes/Events.h"

#include "engine/base/Describe.h"

namespace game {

DESCRIBE(SceneLoadingStarted) {
    d.field("Category", &SceneLoadingStarted::category);
    d.field("sceneName", &SceneLoadingStarted::sceneName);
    d.field("prevSceneName", &SceneLoadingStarted::prevSceneName);
}
DESCRIBE(LoaderShown) {
    d.field("Type", &LoaderShown::type);
    d.field("Category", &LoaderShown::category);
    d.field("SubCategory", &LoaderShown::subCategory);
    d.field("Result", &LoaderShown::result);
}

}
