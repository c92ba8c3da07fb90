import QtQuick
import News.Core

// At the end of a row that leads on.
NamedPicture {
    anchors { right: parent.right; rightMargin: 8; verticalCenter: parent.verticalCenter }
    width: 20
    height: 20
    name: "more-ico"
}
