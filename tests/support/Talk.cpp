/*
 * Builds a conversation entry by entry in the game's dialogue database and plays it on a screen
 * that only keeps text. The constructor loads the player's data, registers the screen and adds two
 * actors and the start entry; add() and link() then make the graph. start(), tap() and choose()
 * drive the conversation and run two frames each, so that a test can read seen() right after them.
 */
#include "tests/support/Talk.h"

#include "core/registry/SceneComponentProvider.h"
#include "dialogue/database/DialogueDatabaseController.h"
#include "tests/data/gem/TestGEManager.h"

namespace game {

using parlivo::DialogueEntry;
using parlivo::Field;

void ToldScreen::showResponses(std::shared_ptr<Subtitle> subtitle,
                               const ConversationState::Responses& responses, float) {
    this->responses = responses;
    seen = subtitle ? subtitle->formattedText.text : "";
    // The texts are joined in order, as in "Which one? > This one > That one". Without a subtitle
    // it begins with " > ".
    for (auto& response : responses) seen += " > " + response->formattedText.text;
}

// The player's data, without an island.
static void load(TestGame& game) {
    ComponentProvider::registerComponent<ModelFactoryProvider>(std::make_shared<ModelFactoryProvider>());
    ComponentProvider::registerComponent<IGEModulesFactory>(std::make_shared<TestModulesFactory>());
    auto manager = ComponentProvider::instance()->node()->add<TestGEManager>();
    manager->init();
    manager->load();
    while (!manager->getUserDataManager()->isLoaded()) game.frames(1);
}

Talk::Talk(TestGame& game) : game_(game), conversation_(std::make_shared<parlivo::Conversation>()) {
    // Has to come before setGold(), which works on the player's data.
    load(game);
    setGold(100);
    screen = SceneNode::create("Screen")->add<ToldScreen>();
    SceneComponentProvider::registerComponent<IDialogueUI>(screen);
    auto database = DialogueDatabaseController::instance()->masterDatabase();
    for (auto& [id, name] : {std::pair(playerId, "player"), std::pair(speakerId, "captain")}) {
        auto actor = std::make_shared<parlivo::Actor>();
        actor->id = id;
        actor->name = name;
        Field::setValue(actor->fields, "IsPlayer", id == playerId);
        database->actors.push_back(actor);
    }
    conversation_->id = id;
    conversation_->title = title;
    auto start = std::make_shared<DialogueEntry>();
    start->conversationID = conversation_->id;
    Field::setValue(start->fields, "Title", std::string("START"));
    conversation_->dialogueEntries.push_back(start);
    database->addConversation(conversation_);
    DialogueManager::displaySettings().subtitleSettings.continueButton =
        ContinueButtonMode::NotBeforeResponseMenu;
    DialogueManager::displaySettings().cameraSettings.defaultSequence = "None()";
}

int Talk::add(int actorId, const std::string& text, const Extra& extra) {
    auto entry = std::make_shared<DialogueEntry>();
    // Ids count on from the start entry's 0: the first entry added gets 1, the next 2.
    int last = conversation_->dialogueEntries.back()->id;
    entry->id = last + 1;
    entry->conversationID = conversation_->id;
    entry->canBeInterrupted = true;
    entry->conditionsString = extra.condition;
    entry->price = extra.price;
    entry->notEnoughGoldLink.destinationConversationID = conversation_->id;
    // 0 unless the test says otherwise, which leads back to the start.
    entry->notEnoughGoldLink.destinationDialogueID = extra.tooPoor;
    Field::setValue(entry->fields, "Actor", actorId);
    Field::setValue(entry->fields, "Dialogue Text", text);
    Field::setValue(entry->fields, "Sequence", extra.sequence);
    conversation_->dialogueEntries.push_back(entry);
    // By default an entry follows the one added just before it. If a question has the id 1, its
    // second answer needs {.after = 1}, or it would hang from the first answer.
    link(extra.after == Extra::theLast ? last : extra.after, entry->id);
    return entry->id;
}

void Talk::link(int from, int to) {
    int id = conversation_->id;
    // Both ends lie in this one conversation, and `from` must have been added already, since
    // entry() dereferences what it finds.
    entry(from).outgoingLinks.push_back({id, from, id, to});
}

void Talk::start() {
    // The callback holds `this`, so the talk has to outlive its conversation.
    DialogueManager::startConversation(title, [this] { ++ends_; });
    game_.frames(2);
}

void Talk::tap() {
    // Waits out restOfLine and 0.1 seconds more, so that the tap doesn't come too early for the
    // line.
    game_.seconds(ConversationView::restOfLine + 0.1);
    DialogueManager::conversationView()->onConversationContinue();
    game_.frames(2);
}

void Talk::choose(int number) {
    // choose(2) takes responses.at(1). The list is the one last shown and isn't emptied when the
    // answers are hidden, so a menu has to be up; at() throws beyond its end.
    screen->selectedResponseHandler.raise({screen->responses.at(size_t(number - 1))});
    game_.frames(2);
}

}
