#include "live/spare/ClickableSceneNodeTutorialWithLevelCondition.h"

namespace game {

DESCRIBE(ClickableSceneNodeTutorialWithLevelCondition) {
    d.base<ClickableSceneNodeTutorial>();
    d.field("requiredLevelProgress", &ClickableSceneNodeTutorialWithLevelCondition::requiredLevelProgress);
}

}
