import QtQuick

// The QR code of the address at which the app can be had.
Image {
    objectName: "QR code"
    Accessible.role: Accessible.Graphic
    Accessible.name: "二维码"
    height: width
    source: "qrc:/bundle/zenvorQR.png"
    sourceSize.width: width * Screen.devicePixelRatio
}
