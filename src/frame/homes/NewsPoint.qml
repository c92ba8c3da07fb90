import QtQuick
import News.Kit

// Something new waits behind the column or menu entry of that name.
Rectangle {
    required property string name

    width: 10
    height: 10
    radius: 5
    color: Colors.warning
    border { color: "white"; width: 1 }
    objectName: "point:" + name
}
