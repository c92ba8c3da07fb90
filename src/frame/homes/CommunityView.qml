pragma ComponentBehavior: Bound

import QtQuick
import News.Kit
import News.Frame

// The community home: the platform's picture, and a card a column with what is new there.
Rectangle {
    id: view

    required property ColumnHomeViewController controller

    color: Colors.ground

    Flickable {
        anchors { fill: parent; topMargin: bar.height; bottomMargin: 49 }
        contentHeight: cards.y + cards.height + 10 + Foot.room
        flickableDirection: Flickable.VerticalFlick
        clip: true

        Picture {
            id: picture

            width: view.width
            height: address === "" ? 0 : 150
            address: view.controller.background
            placeholder: ""
            objectName: "home picture"
        }
        Column {
            id: cards

            x: 10
            y: Math.max(10, picture.height - 28)
            spacing: 10

            Repeater {
                model: view.controller.columns

                delegate: CommunityCard {
                    required property int index

                    width: view.width - 20
                    onTapped: view.controller.open(index)
                }
            }
        }
    }
    HomeTitle {
        id: bar

        title: view.controller.title
    }
}
