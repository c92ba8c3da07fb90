#pragma once

#include "HDTableViewDataSource.h"

#include <QJsonArray>
#include <core/widgets/bar/CustomNav.h>
#include <kit/screens/ViewController.h>
#include <optional>

// The square's hot topics, to search and to pick one from: the stored ones at once, then the service's. It is
// pushed, and pops itself.
class HDTopicPickerViewController : public ViewController
{
    Q_OBJECT
    QML_ELEMENT
    QML_UNCREATABLE("Screens are made in C++")
    Q_PROPERTY(CustomNav *nav READ nav CONSTANT)
    Q_PROPERTY(QAbstractItemModel *rows READ dataSource CONSTANT)
public:
    using Selected = std::function<void(const QString &topic)>;

    HDTopicPickerViewController();
    // Called when the screen leaves after a pick.
    void setTopicPickerSelected(Selected selected) { m_topicPickerSelected = std::move(selected); }

    CustomNav *nav() const { return m_nav; }
    HDTableViewDataSource *dataSource() { return &m_dataSource; }

    void loadRequest();
    static QList<HDHotTopic> parseTopicJsonArray(const QJsonArray &reply);
    static void persistenceTopicJson(const QJsonArray &reply);
    static QJsonArray readCatchTopicArray();

    Q_INVOKABLE void search(const QString &text) { m_dataSource.search(text); }
    Q_INVOKABLE void choose(const TopicRow &row);

protected:
    void viewDidLoad() override;
    void viewWillDisappear() override;

private:
    void goBack();

    CustomNav *m_nav;
    HDTableViewDataSource m_dataSource;
    std::optional<TopicRow> m_selectedItem;
    Selected m_topicPickerSelected;
};
