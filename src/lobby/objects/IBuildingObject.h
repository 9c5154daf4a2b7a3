// A building site while it works, for those who hurry it or show how long it takes.
#pragma once

#include "core/game.h"

namespace game {

class IBuildingObject {
public:
    virtual ~IBuildingObject() = default;

    virtual bool isBuilding() const = 0;
    virtual bool canBeRushed() const = 0;
    virtual int buildDuration() const = 0; // seconds
    virtual double secondsLeft() const = 0;

    virtual void rush() = 0;
    virtual void showRushPopup() = 0;
};

class IBuildableObject {
public:
    virtual ~IBuildableObject() = default;
    virtual IBuildingObject* buildingObject() const = 0; // null: nothing is built there
};

class IBuildableObjectProvider {
public:
    virtual ~IBuildableObjectProvider() = default;
    // Null for an unknown one.
    virtual IBuildableObject* getBuildableObject(const std::string& name) const = 0;
};

}
