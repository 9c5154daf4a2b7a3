#include "live/spare/SinglePlayerEventInGameDecorator.h"

namespace game {

DESCRIBE(SinglePlayerEventInGameDecorator) {
    d.base<BaseInGameStateObserverElement>();
    d.field("onLoadedDecorator", &SinglePlayerEventInGameDecorator::onLoadedDecorator);
    d.field("preWinDecorator", &SinglePlayerEventInGameDecorator::preWinDecorator);
}

}
