/*
 * Holds one person's details as a plain value that QML reaches by property. A reply's object goes
 * through from() into the explicit constructor, which fills the fields by key. The visibility
 * flags only stand beside the details and hide nothing themselves: email is filled whatever
 * emailVisibility says.
 */
#pragma once

#include <QJsonObject>
#include <QtQmlIntegration/qqmlintegration.h>

// A person's public record, with what they let others see.
struct User
{
    Q_GADGET
    QML_VALUE_TYPE(userRecord)
    Q_PROPERTY(QString uQQ MEMBER uQQ)
    Q_PROPERTY(QString headIcon MEMBER headIcon)
    Q_PROPERTY(QString email MEMBER email)
    Q_PROPERTY(QString uTag MEMBER uTag)
    Q_PROPERTY(QString userName MEMBER userName)
    Q_PROPERTY(bool sexVisibility MEMBER sexVisibility)
    Q_PROPERTY(QString tel MEMBER tel)
    Q_PROPERTY(QString birthday MEMBER birthday)
    Q_PROPERTY(bool telVisibility MEMBER telVisibility)
    Q_PROPERTY(bool emailVisibility MEMBER emailVisibility)
    Q_PROPERTY(QString gender MEMBER gender)
    Q_PROPERTY(QString account MEMBER account)
    Q_PROPERTY(bool birthdayVisibility MEMBER birthdayVisibility)

public:
    User() = default;
    explicit User(const QJsonObject &reply);
    // Anything but an object gives a record with nothing set.
    static User from(const QJsonValue &value) { return value.isObject() ? User(value.toObject()) : User(); }
    // Compares the flags too, so two records that differ in one visibility alone are unequal.
    bool operator==(const User &) const = default;

    QString uQQ;
    QString headIcon;
    QString email;
    QString uTag;
    QString userName;
    // The flags begin as false, so a default record claims nothing as visible.
    bool sexVisibility = false;
    QString tel;
    QString birthday;
    bool telVisibility = false;
    bool emailVisibility = false;
    QString gender;
    QString account;
    bool birthdayVisibility = false;
};
