// Shows a short message for some seconds, whether people talk or not.
#pragma once

#include "dialogue/ui/base/AbstractUIControls.h"

namespace game {

class AbstractUIAlertControls : public AbstractUIControls {
public:
    virtual bool isVisible() const = 0;
    virtual void setMessage(const std::string& message, float duration) = 0;

    bool isDone() const;                                          // its time is over
    void showMessage(const std::string& message, float duration); // an empty one hides it

protected:
    double alertDoneTime_ = 0; // of the DialogueTime
};

}
