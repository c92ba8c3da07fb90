#pragma once

#include "PublisherLookup.h"

#include <core/widgets/bar/CustomNav.h>
#include <kit/screens/ViewController.h>

// The app's own, plainer page about its publisher: two panels of text, and nothing to tap.
class PublisherInformationViewController : public ViewController
{
    Q_OBJECT
    QML_ELEMENT
    QML_UNCREATABLE("Screens are made in C++")
    Q_PROPERTY(CustomNav *nav READ nav CONSTANT)
    Q_PROPERTY(bool drawn READ isDrawn NOTIFY publisherInfoChanged)
    Q_PROPERTY(bool failed READ hasFailed NOTIFY publisherInfoChanged)
    Q_PROPERTY(PublisherInfo publisherInfo READ publisherInfo NOTIFY publisherInfoChanged)
    Q_PROPERTY(QString logoAddress READ logoAddress NOTIFY publisherInfoChanged)
public:
    PublisherInformationViewController();

    CustomNav *nav() const { return m_nav; }
    bool isDrawn() const { return m_publisherInfo.has_value(); }
    bool hasFailed() const { return m_failed; }
    PublisherInfo publisherInfo() const { return m_publisherInfo.value_or(PublisherInfo()); }
    QString logoAddress() const;

    // At the beginning, and again after a failure.
    Q_INVOKABLE void lookUp();

Q_SIGNALS:
    void publisherInfoChanged();

protected:
    void viewDidLoad() override { lookUp(); }

private:
    void createViewsWithContent(const PublisherLookup::Result &result);

    CustomNav *m_nav;
    std::optional<PublisherInfo> m_publisherInfo;
    bool m_failed = false;
};
