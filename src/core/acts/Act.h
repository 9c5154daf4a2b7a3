// Something that is done to the running game by its name: --play "open QuestionPopup leave_game stay; close" does two of
// them, moments and tests do the same, and tools put buttons over them. Each is a class, found by its description in
// whatever folder it lies, and made anew for each use:
//
//   class WaitAct : public Act {
//   public:
//       WaitAct() : Act("wait", "lets so many seconds pass") { takes("seconds", seconds_); }
//       double sight() const override { return seconds_; }
//       void begin() override {}
//
//   private:
//       double seconds_ = 0;
//   };
//   DESCRIBE(WaitAct) { d.base<Act>().creates<Act>(); }
//
// With the option "--event", "--event collect" on the command line is short for "event collect".
#pragma once

#include "core/game.h"
#include "engine/base/Described.h"
#include "engine/base/Vec2.h"

namespace game {

class Act : public Described {
public:
    enum class When {
        Playing,    // as soon as the game is ready for it
        Launching,  // before the first scene
        InsteadOfIt // it takes the run over, see RunAct
    };
    using Choices = std::function<std::vector<std::string>()>;
    struct Argument {
        std::string name, kind; // "a whole number"
        Choices choices;        // empty: whatever is of its kind
        std::function<bool(const std::string& word)> read;
        bool takesRest = false; // all words that follow, or none
    };

    // Both throw an Error that names the nearest right word.
    static std::shared_ptr<Act> of(const std::vector<std::string>& words);
    // The acts of a text, parted by ";". A word with a blank or a ";" in it stands in single quotes, where two of them mean
    // one: 'it''s night'.
    static std::vector<std::shared_ptr<Act>> read(const std::string& text);
    static std::string quoted(const std::string& word); // as it stands there
    static std::vector<std::shared_ptr<Act>> all();     // one of each, by name

    const std::string name, help;
    const std::string option; // empty: it has none
    const When when;
    const std::vector<Argument>& arguments() const { return arguments_; }

    void take(const std::vector<std::string>& words); // its arguments; throws as of() does
    std::string text() const;                         // as it can be read again
    void checkChoices() const; // just before it begins, as choices may be known only then; throws likewise

    // Why it can't be done yet, asked anew each frame; empty: it can.
    virtual std::string obstacle() const { return ""; }
    virtual double sight() const { return 0.5; } // seconds for which a player sees what is there before it
    virtual void begin() = 0;                    // throws an Error when it can't be done at all

    // Of those that go on for a while: the frames, counted from its first, in which the game feels it and in which it is
    // over. Each frame until then gets a step(). Asked anew in each frame: who can't know says `endless` until then.
    static constexpr int endless = std::numeric_limits<int>::max();
    virtual int reaching() const { return 0; }
    virtual int lasting() const { return reaching(); }
    virtual void step(int /*frame*/) {}

    static void describe(Describe<Act>&);

protected:
    Act(std::string name, std::string help, std::string option = "", When when = When::Playing)
        : name(std::move(name)), help(std::move(help)), option(std::move(option)), when(when) {}

    // What it takes, in this order, and where each goes.
    void takes(const std::string& name, std::string& place, Choices choices = {});
    void takes(const std::string& name, int& place);
    void takes(const std::string& name, double& place);
    void takes(const std::string& name,
               Vec2& place); // on the board, from 0; written "4,4" and counted from 1
    void takes(const std::string& name, std::vector<std::string>& place); // all words that are left

private:
    std::vector<Argument> arguments_;
    std::vector<std::string> words_;
};

}
