/*
 * Sends the user's id to the coin service and turns the reply's text into a yes or no.
 */
#include "PhoneBinding.h"

#include "GMFileUtil.h"

#include <core/state/UserControl.h>
#include <core/widgets/notices/HeldSign.h>
#include <kit/screens/ViewController.h>
#include <kit/text/JsonText.h>

void askWhetherPhoneIsBound(ViewController *screen, std::function<void(bool)> answer)
{
    const LibraryCall question{GMFileUtil::getURLAddressByKey(u"IsBindPhoneURL"_s),
                               JsonText().add("userId", UserControl::userId()).text()};
    // Only the exact text "true" means yes; anything else, an empty text included, answers false.
    // The callback holds the sign for as long as it lives.
    question.send(screen, [sign = loadingSign(screen, u"加载中..."_s, false), answer = std::move(answer)](
                              const LibraryReply &reply) { answer(reply.text() == u"true"); });
}
