/*
 * Builds the reply that goes out in place of a service's own. The callback trueAnswer does the
 * service's work, so whether it is called decides whether that work happens at all. A null pointer
 * stands for silence, a status of 0 for a broken connection.
 */
#include "platform/server/Failures.h"

#include <QStringEncoder>

namespace platform {

namespace {

const char jsonType[] = "application/json; charset=utf-8";
const char gatewayPage[] =
    "<!DOCTYPE html>\n<html><head><title>502</title></head><body><h1>系统维护中</h1></body></html>\n";

Reply inGb18030(const Reply &reply)
{
    QStringEncoder encoder("GB18030");
    Reply encoded = reply;
    // The body is taken to be UTF-8. The type is changed along with it, so that the label still
    // fits the bytes.
    encoded.body = encoder.encode(QString::fromUtf8(reply.body));
    encoded.type.replace("utf-8", "gb18030");
    return encoded;
}

} // namespace

Reply expired() { return Reply::error(401, "会话已过期"); }

std::shared_ptr<Reply> failed(const Failure &failure, const std::function<Reply()> &trueAnswer)
{
    const auto reply = [](const Reply &made) { return std::make_shared<Reply>(made); };
    switch (failure.kind) {
    case Failure::Status:
        // A 401 gets the common reply about the session, and the failure's own message is not
        // used.
        return reply(failure.status == 401
                         ? expired()
                         : Reply(failure.status, failure.message.toUtf8(), "text/plain; charset=utf-8"));
    case Failure::Lost:
        // Called for its effects alone; the result is dropped.
        trueAnswer();
        [[fallthrough]];
    case Failure::NoAnswer:
        return reply({0, {}, {}});
    case Failure::Refusal:
        return reply(QJsonObject{{"IsSuccess", false}});
    case Failure::RefusalWithMessage:
        return reply(refused(failure.message.isEmpty() ? "服务繁忙，请稍后再试" : failure.message));
    case Failure::Html:
        return reply(Reply::page(gatewayPage));
    case Failure::Gb18030:
        return reply(inGb18030(trueAnswer()));
    case Failure::Body:
        return reply({failure.status, failure.message.toUtf8(), jsonType});
    case Failure::Silence:
        return nullptr;
    case Failure::Late: {
        const auto late = reply(trueAnswer());
        // The work is done by now, and just the sending is put off.
        late->isLate = true;
        return late;
    }
    }
    return nullptr;
}

} // namespace platform
