import QtQuick
import News.Kit
import News.Coins

// One account. While the list is edited, the sign before it brings out the button that deletes it.
Item {
    id: cell

    required property withdrawAccount account
    property bool picked: false
    property bool editing: false
    property bool isChosen: false // to be deleted

    signal pickWanted
    signal removalWanted

    width: parent.width
    height: 50
    onEditingChanged: isChosen = false

    Tappable {
        anchors.fill: parent
        enabled: !cell.editing
        pressedColor: Colors.pressed
        radius: 8
        Accessible.name: cell.account.bank + cell.account.cardNumber
        onTapped: cell.pickWanted()
    }
    Tappable {
        id: sign

        width: 44
        height: parent.height
        visible: cell.editing
        Accessible.name: "选中" + cell.account.cardNumber
        onTapped: cell.isChosen = !cell.isChosen

        Icon {
            anchors.centerIn: parent
            size: 22
            glyph: "remove_circle"
            color: Colors.warning
        }
    }
    PlainText {
        anchors.verticalCenter: parent.verticalCenter
        x: cell.editing ? sign.width : 14
        width: number.x - x - 8
        text: cell.account.bank
        color: Colors.text
        font.pixelSize: 15
        maximumLineCount: 1
        elide: Text.ElideRight
    }
    PlainText {
        id: number

        anchors { right: end.left; verticalCenter: parent.verticalCenter }
        width: Math.min(implicitWidth, 110)
        text: cell.account.cardNumber
        color: Colors.quietText
        font.pixelSize: 14
        maximumLineCount: 1
        elide: Text.ElideRight
    }
    Item {
        id: end

        anchors.right: parent.right
        width: cell.isChosen ? 74 : 40
        height: parent.height

        Icon {
            anchors.centerIn: parent
            size: 20
            visible: cell.picked && !cell.editing
            objectName: "picked " + cell.account.cardNumber
            glyph: "check"
            color: cell.palette.highlight
        }
        Tappable {
            anchors { fill: parent; leftMargin: 12; topMargin: 8; bottomMargin: 8; rightMargin: 8 }
            visible: cell.isChosen
            color: Colors.warning
            radius: 5
            Accessible.name: "删除"
            onTapped: cell.removalWanted()

            PlainText {
                anchors.centerIn: parent
                text: "删除"
                color: "white"
                font.pixelSize: 14
            }
        }
    }
}
