/*
 * Lists the view's three references as members of its record.
 */
#include "Game/OldTown/Scenes/MetaQuestsButtonView.h"

namespace Game::OldTown {

RECORD_MEMBERS(MetaQuestsButtonView, "Game.OldTown.MetaQuestsButtonView", title, progressBar, button)

}
