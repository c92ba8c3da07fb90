#pragma once

#include <QJsonObject>
#include <QTimer>
#include <functional>
#include <optional>

struct HttpReply;

// One call of the square to a service: JSON out, JSON back, with the session's credential. It belongs to its
// context, ends with it, and deletes itself when it has told its outcome.
//
//   HDHttpRequest::requestWithURL(SquareAddress::query(u"GetHotTopic"_s), {}, this, complete, failed)
//       ->setTimeOutSeconds(8);
class HDHttpRequest : public QObject
{
    Q_OBJECT
public:
    // What the caller can use. When something is read, an error is no answer: neither another status than
    // 2xx, nor a page, nor a refusal.
    enum Due {
        Object,   // with something in it besides a message
        List,     // null is an empty one
        Anything, // also null, where there is nothing
        Outcome,  // of something sent: also a refusal; undefined when the answer cannot be read
    };
    using Complete = std::function<void(const QJsonValue &reply)>;
    // No connection, no answer in time, or not what was due.
    using Failed = std::function<void()>;

    // Starts it, by POST. Without parameters there is no body.
    static HDHttpRequest *requestWithURL(const QString &address, const std::optional<QJsonObject> &param,
                                         QObject *context, Complete complete, Failed failed = {},
                                         Due due = Object);

    // Counted from now on; 10 seconds unless it is set.
    void setTimeOutSeconds(double seconds);
    // Neither callback will run.
    void cancel();

private:
    HDHttpRequest(QObject *context, Complete complete, Failed failed, Due due);
    void read(const HttpReply &reply);
    void end(const QJsonValue &answer, bool hasArrived);

    Complete m_successedBlock;
    Failed m_failedBlock;
    Due m_due;
    QTimer m_timeOut;
};

// The personal pages' client differs in nothing.
using HPHttpRequest = HDHttpRequest;

// The addresses of the services, by their methods' names. The network test before a load is
// `APIRequest::isReachable`.
namespace SquareAddress {

// The square's posts: reading and writing.
QString query(const QString &method);
QString addData(const QString &method);
QString onlineUsers(const QString &method);
// A user's profile, and level.
QString user(const QString &method);
QString growth(const QString &method);

} // namespace SquareAddress
