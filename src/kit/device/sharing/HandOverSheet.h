#pragma once

#include "ShareClients.h"

#include <QUrl>
#include <kit/screens/ViewController.h>

// Stands in for an app that this computer does not have: shows what was handed to it, and puts that on the
// clipboard. It lies over the window and leaves by itself.
class HandOverSheet : public ViewController
{
    Q_OBJECT
    QML_ELEMENT
    QML_UNCREATABLE("Screens are made in C++")
    Q_PROPERTY(QString notice READ notice CONSTANT)
    Q_PROPERTY(QString topic READ topic CONSTANT)
    Q_PROPERTY(QString text READ text WRITE setText NOTIFY textChanged)
    Q_PROPERTY(QString link READ link CONSTANT)
    Q_PROPERTY(bool editable READ isEditable CONSTANT)
    Q_PROPERTY(bool open READ isOpen NOTIFY openChanged)
    Q_PROPERTY(bool hasPicture READ hasPicture NOTIFY pictureChanged)
    Q_PROPERTY(QUrl picture READ picture NOTIFY pictureChanged)
public:
    // What the app answers for the two buttons.
    struct Codes
    {
        int success;
        int cancel;
    };

    HandOverSheet(const ShareClients::Message &message, Codes codes, std::function<void(int code)> ended);

    QString notice() const;
    QString topic() const { return m_message.title; }
    QString text() const { return m_message.text; }
    void setText(const QString &text);
    QString link() const { return m_message.link; }
    bool isEditable() const { return m_message.app == ShareClients::App::TextMessages; }
    bool isOpen() const { return bool(m_ended); }
    bool hasPicture() const { return !m_message.picture.isEmpty(); }
    // Empty until it is decoded.
    QUrl picture() const { return m_picture; }

    Q_INVOKABLE void copy();
    Q_INVOKABLE void cancel() { end(m_codes.cancel); }
    void end(int code);
    Q_INVOKABLE void slideEnded();

Q_SIGNALS:
    void textChanged();
    void openChanged();
    void pictureChanged();

protected:
    void viewDidLoad() override;

private:
    ShareClients::Message m_message;
    Codes m_codes;
    std::function<void(int)> m_ended; // empty once it was told
    QUrl m_picture;
};
