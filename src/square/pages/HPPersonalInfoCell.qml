import QtQuick
import News.Kit
import News.Core

// A white card in a row of the personal page, with a picture and a text. The first of a section is round at
// the top, the last at the bottom. What is put into it lies on the card.
Item {
    id: cell

    property string text
    property color ink: "black"
    property string imageName
    property real rowHeight: 40
    property bool beginsSection: false
    property bool endsSection: false
    property bool selectable: false
    readonly property int sectionGap: 5
    readonly property int cornerRadius: 5
    default property alias content: card.data

    signal chosen

    width: 320
    height: card.y + rowHeight + (endsSection ? sectionGap : 0)

    Tappable {
        id: card

        x: 5
        y: cell.beginsSection ? cell.sectionGap : 0
        width: cell.width - 2 * x
        height: cell.rowHeight - 1
        radius: cell.cornerRadius
        color: "white"
        pressedColor: Colors.disabled
        enabled: cell.selectable
        Accessible.role: cell.selectable ? Accessible.Button : Accessible.StaticText
        Accessible.name: cell.text
        onTapped: cell.chosen()

        // These two make the corners square.
        Rectangle {
            width: card.width
            height: cell.cornerRadius
            color: card.pressed ? card.pressedColor : card.color
            visible: !cell.beginsSection
        }
        Rectangle {
            y: card.height - height
            width: card.width
            height: cell.cornerRadius
            color: card.pressed ? card.pressedColor : card.color
            visible: !cell.endsSection
        }
        NamedPicture {
            id: picture

            x: 15
            y: 10
            width: cell.rowHeight - 20
            height: width
            name: cell.imageName
        }
        PlainText {
            x: cell.imageName === "" ? 15 : picture.x + picture.width + 10
            width: card.width - x - 15
            height: card.height
            text: cell.text
            color: cell.ink
            font.pixelSize: 14
            wrapMode: Text.Wrap
            maximumLineCount: 2
            elide: Text.ElideRight
            verticalAlignment: Text.AlignVCenter
        }
    }
}
