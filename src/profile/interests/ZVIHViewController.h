#pragma once

#include "ZVInterests.h"

#include <core/widgets/bar/CustomNav.h>
#include <kit/screens/RecordList.h>

// One interest tag of the picker.
struct ZVIHButton
{
    Q_GADGET
    QML_VALUE_TYPE(interestButton)
    Q_PROPERTY(QString interestId MEMBER interestId)
    Q_PROPERTY(QString title MEMBER title)
    Q_PROPERTY(bool isCheck MEMBER isCheck)
public:
    static ZVIHButton from(const QJsonValue &entry);
    bool operator==(const ZVIHButton &) const = default;

    QString interestId;
    QString title;
    qint32 sortNum = 0;
    bool isCheck = false;
};

// The picker: the user ticks tags and saves them. It lies over its host, stays open after a save, and closes
// when its user leaves.
class ZVIHViewController : public ViewController
{
    Q_OBJECT
    QML_ELEMENT
    QML_UNCREATABLE("Screens are made in C++")
    Q_PROPERTY(CustomNav *nav READ nav CONSTANT)
    Q_PROPERTY(QAbstractItemModel *buttons READ buttons CONSTANT)
public:
    // How long a waiting sign shows its outcome, in milliseconds.
    static constexpr int readingTime = 1'000;

    explicit ZVIHViewController(ZVInterests &library);

    static void remind(const QString &message);

    CustomNav *nav() const { return m_nav; }
    QAbstractItemModel *buttons() { return &m_buttons; }
    // Makes the buttons from the list of the latest opening.
    void initInterests();
    // The row that loses its reward text after a save.
    void setTCell(ZVIHTipCell *cell) { m_tCell = cell; }

    // The tag was tapped: turns its tick round.
    Q_INVOKABLE void setIntersetState(const QString &interestId);
    void setUserInterests();
    void back();
    // Shows the coins to a user who has not chosen before, once.
    void isFirstSetInterestsWithGoldNum(quint64 coins);

private:
    // In the order of the list.
    QStringList selectedIds() const;
    void save();
    void saveEnded(bool saved);

    ZVInterests &m_library;
    CustomNav *m_nav;
    RecordList<ZVIHButton> m_buttons;
    QPointer<ZVIHTipCell> m_tCell;
    bool m_wasTapped = false;
};
