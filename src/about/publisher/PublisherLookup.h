#pragma once

#include <QJsonValue>
#include <core/records/people/PublisherInfo.h>
#include <functional>
#include <optional>

// Finds out who publishes the app: first whether it is a person or an organisation, then that one's record.
// The calls are the asker's own, and so is the life of their answers.
struct PublisherLookup
{
    enum Step { OwnerType, Person, Organisation };
    struct Result
    {
        Step lastStep = OwnerType;
        std::optional<PublisherInfo> info = {}; // none: that step has failed
        QString ownerId = {};                   // of an organisation
    };
    using Reply = std::function<void(const QJsonValue &)>;

    void start(const std::function<void(const Result &)> &done) const;

    // Where the file server has a logo. The reference goes in as it is.
    static QString logoAddress(const QString &logoUrl, const QString &environment);

    std::function<void(const Reply &)> askOwnerType;
    std::function<void(const Reply &)> askPerson;
    std::function<void(const QString &ownerId, const Reply &)> askOrganisation;
    std::function<bool(Step, const QJsonValue &reply)> accepts;
};
