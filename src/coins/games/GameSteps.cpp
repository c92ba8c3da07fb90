/*
 * Keeps what page addresses tell about the list and about errors, and builds the address steps
 * that game screens put among their rules. Each step carries an undecided verdict, so an action
 * here does not settle whether the address loads.
 */
#include "GameSteps.h"

#include "../GoldModuleCommHelp.h"
#include "GameAddress.h"

#include <core/doors/ChatDoors.h>
#include <kit/screens/OnDisplay.h>

void GameMarks::note(const QString &address)
{
    // A blank address can set a mark but not clear one. After the list a blank page leaves
    // ListError true; the next ordinary address makes it false.
    const bool isBlank = GameAddress::isBlank()(address);
    const bool isList = GameAddress::onGameHost(u"/lottInfo/list"_s)(address);
    const bool tellsOfError = address.contains(u"NotifyErrorFrame"_s);
    if (isList || !isBlank) ListError = isList;
    if (tellsOfError || !isBlank) notifyError = tellsOfError;
}

namespace GameSteps {

AddressRule step(const AddressTest &test, Action action)
{
    return {.test = test, .action = std::move(action), .verdict = AddressRule::Verdict::Undecided};
}

AddressRule listStep(const QString &name, int length, std::function<void(const QStringList &)> action)
{
    return step(Address::contains(name), [length, action = std::move(action)](const PageNavigation &wish) {
        const QStringList values = GameAddress::values(wish.address);
        // The length asked for guards the action's indexes: groupChat asks for 3 because it reads
        // values[1] and values[2].
        if (values.size() >= length) action(values);
    });
}

AddressRule groupChat(ViewController *screen)
{
    return listStep(u"zediruvuz"_s, 3, [screen](const QStringList &values) {
        if (!isOnDisplay(screen)) return; // a page may ask as often as it likes
        const QColor color = GoldModuleCommHelp::shareInstance().getGMNavColor();
        if (ViewController *chat = ChatDoors::open().groupChat(values[1], values[2], false, color))
            PhoneWindow::key()->lay(chat, ScreenList::Slide::FromRight);
    });
}

} // namespace GameSteps
