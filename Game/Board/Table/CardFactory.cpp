#include "Game/Board/Table/CardFactory.h"

#include "Game/Services/Foundation/Texts/Capitals.h"

namespace Game::Board {

static const char* TemplateOf(Core::CardType type) {
    switch (type) {
        case Core::CardType::Category:
            return "Board/CategoryCard";
        case Core::CardType::Word:
            return "Board/WordCard";
        case Core::CardType::Joker:
            return "Board/JokerCard";
        case Core::CardType::PuzzleTop:
            return "Board/PuzzleTopCard";
        case Core::CardType::PuzzleBottom:
            return "Board/PuzzleBottomCard";
        case Core::CardType::Magnet:
            return "Board/MagnetCard";
        case Core::CardType::Hammer:
            return "Board/HammerCard";
    }
    throw std::out_of_range("unknown card type");
}

Card& CardFactory::Make(Core::CardType type, std::string_view id, Engine::Object& parent) {
    Card& card = *m_templates.Create(TemplateOf(type), parent, {{"look", NameOf(m_look)}}).Get<Card>();
    card.turnUp = m_look == Look::New ? "TurnSoft" : m_flip == Flip::Long ? "TurnLong" : "Turn";
    card.turnDown = m_look == Look::New ? "TurnSoft" : "Turn";
    const std::string name(id);
    card.Print({.word = Services::Texts::ToCapitals(id),
                .picture = m_pictures.FindSprite(name + "(L)"),
                .smallPicture = m_pictures.FindSprite(name + "(S)")});
    return card;
}

}
