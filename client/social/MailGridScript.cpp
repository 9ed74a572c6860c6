#include "client/social/MailGridScript.h"

#include "client/presentation/UtilScene.h"
#include "client/records/SocialRecords.h"
#include "client/social/MailSlot.h"
#include "engine/base/Format.h"
#include "engine/core/Object.h"
#include "engine/widgets/Grid.h"
#include "engine/widgets/Set.h"

namespace game {

void MailGridScript::UpdateGrid(const std::vector<Shared<MailInformation>>& mails) {
    for (MailSlot* old : object().allBelow<MailSlot>(Hidden::Include))
        if (old != slotBase.get()) old->object().destroy();
    for (int i = 0; auto& mail : mails) {
        Object& line = *UtilFunctions::MakeClone(&slotBase->object());
        line.show();
        line.setName(format("Mail{0:D2}", i++));
        setText(line.component<MailSlot>()->title, MailSlot::ConvertTitleToString(*mail));
    }
    if (Grid* grid = object().component<Grid>()) grid->RepositionLater();
}

REGISTER(MailGridScript, Component) {
    FIELDS(slotBase);
    OPERATIONS(UpdateGrid);
}

} // namespace game
