#pragma once

#include "PostCells.h"
#include "layout/PostLayout.h"

#include <QPointer>
#include <kit/screens/RecordList.h>
#include <optional>

// Stands behind one PostView: lays out the row that it is given, and hands the reader's taps on. What a post
// has several of is a model, so a view that is used again keeps the items that it has.
class PostCell : public QObject
{
    Q_OBJECT
    QML_ELEMENT
    Q_PROPERTY(PostRow row READ row WRITE setRow NOTIFY layoutChanged)
    Q_PROPERTY(PostCells *cells READ cells WRITE setCells NOTIFY cellsChanged)
    Q_PROPERTY(PostLayout layout READ layout NOTIFY layoutChanged)
    Q_PROPERTY(QAbstractItemModel *photos READ photos CONSTANT)
    Q_PROPERTY(QAbstractItemModel *bands READ bands CONSTANT)
    Q_PROPERTY(QAbstractItemModel *praiserNames READ praiserNames CONSTANT)
    Q_PROPERTY(QAbstractItemModel *praiserIcons READ praiserIcons CONSTANT)
    Q_PROPERTY(QAbstractItemModel *comments READ comments CONSTANT)
    Q_PROPERTY(bool popUpOpen READ isPopUpOpen NOTIFY popUpOpenChanged)
    // For a row that can be many screens high: where in it the screen begins. Once this is set, only the
    // praisers' icons and comments around there are in their models.
    Q_PROPERTY(double sightTop READ sightTop WRITE setSightTop NOTIFY sightTopChanged)
public:
    using QObject::QObject;

    PostRow row() const { return m_row; }
    void setRow(const PostRow &row);
    PostCells *cells() const { return m_cells; }
    void setCells(PostCells *cells);
    PostLayout layout() const { return m_layout; }
    QAbstractItemModel *photos() { return &m_photos; }
    QAbstractItemModel *bands() { return &m_bands; }
    QAbstractItemModel *praiserNames() { return &m_praiserNames; }
    QAbstractItemModel *praiserIcons() { return &m_praiserIcons; }
    QAbstractItemModel *comments() { return &m_comments; }
    bool isPopUpOpen() const { return m_popUpOpen; }
    double sightTop() const { return m_sightTop.value_or(0); }
    void setSightTop(double top);

    Q_INVOKABLE void touch();
    Q_INVOKABLE void tap(const PostPiece &piece);
    Q_INVOKABLE void follow(const PostPiece &piece, const RichLink &link);
    Q_INVOKABLE void askToCopy();
    Q_INVOKABLE void togglePopUp();

Q_SIGNALS:
    void cellsChanged();
    void layoutChanged();
    void popUpOpenChanged();
    void sightTopChanged();

private:
    void build();
    void showReplies();
    void followPopUp();

    PostRow m_row;
    QPointer<PostCells> m_cells;
    PostLayout m_layout;
    RecordList<PostPiece> m_photos{this}, m_praiserNames{this}, m_praiserIcons{this};
    RecordList<PostBand> m_bands{this};
    RecordList<PostWords> m_comments{this};
    bool m_popUpOpen = false;
    std::optional<double> m_sightTop; // moves in steps of a screen
};
