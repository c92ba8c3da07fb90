import QtQuick
import News.Kit
import News.Chat

// A conversation that a swipe to the left moves off the button "删除". A tap moves it back.
Item {
    id: place

    required property chatListRow record
    required property bool swipeable

    signal chosen
    signal held(row: chatListRow)
    signal swiped(open: bool)
    signal deleted

    width: 320
    height: cell.height

    Tappable {
        id: button

        x: place.width - width
        width: 74
        height: place.height
        color: Colors.warning
        visible: cell.x < 0
        Accessible.name: "删除"
        onTapped: place.deleted()

        PlainText { anchors.centerIn: parent; text: "删除"; color: "white"; font.pixelSize: 17 }
    }
    ContactCellModel {
        id: cell

        // A message can give this cell another row while the finger rests on it.
        property chatListRow pressedRow

        record: place.record
        pressAndHoldInterval: 1000
        drag { target: place.swipeable ? cell : null; axis: Drag.XAxis; minimumX: -button.width; maximumX: 0 }
        onPressed: pressedRow = record
        onPressAndHold: place.held(pressedRow)
        onReleased: if (drag.active) place.swiped(x < -button.width / 2)
        onTapped: place.chosen()

        Binding on x { when: !cell.drag.active; value: place.record.swiped ? -button.width : 0; restoreMode: Binding.RestoreNone }
        Behavior on x {
            enabled: !cell.drag.active
            NumberAnimation { duration: 150 }
        }
    }
}
