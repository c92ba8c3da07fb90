#include "PasswordQuestions.h"

#include "ZhiFuGMFileUtil.h"

#include <core/state/UserControl.h>
#include <core/widgets/notices/HeldSign.h>
#include <kit/storage/UserDefaults.h>
#include <kit/text/JsonText.h>

namespace {

const QString stateKey = u"passwordQuestionSet"_s;
const QString setState = u"0"_s, unknownState = u"2"_s;

void keepState(const QString &state)
{
    UserDefaults::standard().set(stateKey, state);
    UserDefaults::standard().synchronize();
}

bool isStateKnown()
{
    const QString state = UserDefaults::standard().text(stateKey);
    return !state.isEmpty() && state != unknownState;
}

} // namespace

namespace PasswordQuestions {

void forget() { keepState(unknownState); }

bool areSet() { return UserDefaults::standard().text(stateKey) == setState; }

void takeAsSet() { keepState(setState); }

void ask(QObject *receiver, std::function<void(bool)> then)
{
    const QString userId = UserControl::userId();
    const LibraryCall question{ZhiFuGMFileUtil::getURLAddressByKey(u"HasPasswordQuestionsURL"_s),
                               JsonText().add("ownerId", userId).text()};
    question.send(receiver, [userId, then = std::move(then)](const LibraryReply &reply) {
        if (UserControl::userId() != userId) return;
        if (const auto code = reply.code()) keepState(QString::number(*code));
        then(reply.arrived());
    });
}

void queryPasswordQuestionState(ViewController *screen, std::function<void()> then)
{
    const bool isOnline = LibraryHuds::isConnectionAvailable(screen);
    if (!isOnline || isStateKnown() || UserControl::applicationContext().isEmpty()) return then();
    ask(screen, [sign = loadingSign(screen, u"加载中"_s, false), then = std::move(then)](bool) { then(); });
}

} // namespace PasswordQuestions
