import QtQuick
import News.Kit

// Something new waits behind the column or menu entry of that name.
RedPoint {
    required property string name

    width: 10
    border { color: "white"; width: 1 }
    objectName: "point:" + name
}
