// What the command line asks for. Players have these options, and those of a few acts; a Workshop brings its own.
#pragma once

#include "core/acts/Act.h"
#include "main/Option.h"

namespace game {

class Arguments {
public:
    bool isHeadless = false; // no window
    int frames = 0;          // after which the game ends; 0: when the player ends it
    int width = 1280, height = 720;
    std::array<int, 4> safe{};              // pixels that a notch takes: left, bottom, right, top
    std::string data;                       // the player's folder
    std::string server;                     // takes the place of all servers that the build names
    bool isOffline = false;                 // there is no server, and no network
    std::vector<std::shared_ptr<Act>> acts; // asked for by options of their own

    virtual ~Arguments() = default;

    void parse(const std::vector<std::string>& words); // throws an Error that says what would be right
    bool play();                                       // or tells of the options; false after a fault

    std::vector<std::shared_ptr<Act>> actsOf(Act::When when) const;

protected:
    virtual std::vector<Option> options();
    virtual bool hasOptionOf(const Act& act) const;
    virtual std::string help();
    virtual void take(const std::string& /*option*/, const std::string& /*value*/) {} // also those of acts
    virtual void check() {} // whether all go together; throws as parse() does
    virtual bool run();
    static std::string helpOf(const Act& act, std::string name); // a line

private:
    std::shared_ptr<Act> actOf(const std::string& option) const;
    [[noreturn]] void refuse(const std::string& word);

    bool wantsHelp_ = false;
};

}
