#include "PublisherLookup.h"

#include <kit/text/Values.h>
#include <session/Endpoints.h>

void PublisherLookup::start(const std::function<void(const Result &)> &done) const
{
    askOwnerType([lookup = *this, done](const QJsonValue &owner) {
        if (!lookup.accepts(OwnerType, owner)) return done({OwnerType});
        const Step step = Values::integer(owner[u"OwnerType"]) == 0 ? Person : Organisation;
        const QString ownerId = Values::text(owner[u"OwnerId"]);
        const auto answered = [=](const QJsonValue &record) {
            done(lookup.accepts(step, record) ? Result{step, PublisherInfo::from(record), ownerId}
                                              : Result{step});
        };
        step == Person ? lookup.askPerson(answered) : lookup.askOrganisation(ownerId, answered);
    });
}

QString PublisherLookup::logoAddress(const QString &logoUrl, const QString &environment)
{
    const QString host = Endpoints::propertyList(u"ipFile.plist"_s).value(u"api_host_upload"_s).toString();
    return u"http://"_s + environment + host +
           u"/Zenvor.VDQ.BaseApp.FileServer.UI/FileManage/GetFile?fileURL="_s + logoUrl;
}
