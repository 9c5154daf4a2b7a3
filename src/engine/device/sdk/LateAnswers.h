// For what answers in a later frame: it doesn't once it's gone.
#pragma once

#include "engine/base/Workers.h"

namespace engine {

class LateAnswers {
protected:
    void later(Action<> answer) {
        Workers::post([life = std::weak_ptr(life_), answer = std::move(answer)] {
            if (!life.expired()) answer();
        });
    }

    const std::shared_ptr<char> life_ = std::make_shared<char>();
};

}
