// Plans what the player is reminded of while the game is closed, by the names and ids of NotificationsCollection:
//
//   Reminders::plan("box", 8 * 3600);
//
// Does nothing where there are no reminders, as in most tests, and for one that the collection lacks.
#pragma once

#include "core/game.h"

namespace game {

class Reminders {
public:
    // In so many seconds, in place of an earlier plan. What lies in the past isn't told any more, nor what would have to wait
    // for the morning until after `latest`.
    static void plan(const std::string& name, int64_t delay, std::optional<int64_t> latest = {});
    static void plan(int id, int64_t delay);
    static void cancel(const std::string& name);
    static void cancel(int id);
    static void end(); // the player is forgotten: all that is planned goes, and nothing more is taken
};

}
