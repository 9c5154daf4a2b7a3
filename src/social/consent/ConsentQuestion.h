// Asks for the player's consent with a card that stays until it is given.
#pragma once

#include "lobby/ports/ILobbyQuestion.h"

namespace game {

class ConsentQuestion : public ILobbyQuestion {
public:
    explicit ConsentQuestion(std::string popup) : popup_(std::move(popup)) {}

    // Once it is known whether the player has to be asked, the server is asked for the words.
    static Steplet fetchWords(std::shared_ptr<ConsentQuestion> question, double patience);

    bool isOpen() const override;
    Steplet ask() override;

private:
    const std::string popup_;
    std::string words_; // a JSON text
    bool areWordsAwaited_ = true;
};

}
