#pragma once

#include <core/records/AdNews.h>
#include <functional>
#include <kit/screens/RecordList.h>
#include <kit/screens/ViewController.h>

// One advertisement of a block, ready to show. It keeps its record, and a tap means that record.
struct AdRow
{
    Q_GADGET
    QML_VALUE_TYPE(adRow)
    Q_PROPERTY(QString name READ name)
    Q_PROPERTY(QString content READ content)
    Q_PROPERTY(QString picture MEMBER picture)
    Q_PROPERTY(bool isPublic READ isPublic)
    Q_PROPERTY(bool takesTap MEMBER takesTap)

public:
    bool operator==(const AdRow &) const = default;
    // On one line each.
    QString name() const { return offer.Name.simplified(); }
    QString content() const { return offer.content.simplified(); }
    bool isPublic() const;

    AdNews offer;
    QString picture; // a file; none while it has not come
    bool takesTap = false;
};

// Advertisements as a part of another screen. Its frame tells its size.
class AdBlock : public ViewController
{
    Q_OBJECT
    QML_ELEMENT
    QML_UNCREATABLE("Screens are made in C++")
    Q_PROPERTY(QAbstractItemModel *rows READ rows CONSTANT)
    Q_PROPERTY(bool plain MEMBER m_isPlain CONSTANT)
public:
    using Open = std::function<void(const AdNews &)>;

    static AdBlock *carouselPage(const AdNews &offer, const QString &picture, double height, Open open);
    // Plain ones are narrower, and have the same small mark for all.
    static AdBlock *textLinks(const QList<AdNews> &offers, bool plain, Open open);
    // Their pictures follow.
    static AdBlock *articleRows(const QList<AdNews> &offers, Open open);

    RecordList<AdRow> *rows() { return &m_rows; }
    Q_INVOKABLE void open(const AdRow &row);

private:
    AdBlock(const QString &viewFile, const QSizeF &size, const QList<AdNews> &offers, Open open);
    void setPicture(int row, const QString &file);
    void fetchPicture(int row);

    RecordList<AdRow> m_rows;
    Open m_open;
    bool m_isPlain = false;
};
