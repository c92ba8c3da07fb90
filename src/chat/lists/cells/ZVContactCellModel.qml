import QtQuick
import News.Kit
import News.Core
import News.Chat

// A person nearby: photo, name, sex and distance. Without a sex it is an entry of the contacts, in larger letters.
ChatCell {
    id: cell

    nameSize: record.sexPicture === "" ? 18 : 15

    NamedPicture { x: cell.nameEnd + 4; y: 8; width: 14; height: 14; name: cell.record.sexPicture }
    OneLineText {
        x: 60
        y: 25
        width: 100
        height: 17
        text: cell.record.distance
        color: Colors.faintText
        font.pixelSize: 13
    }
}
