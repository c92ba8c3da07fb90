pragma ComponentBehavior: Bound

import QtQuick
import News.Kit

// Shows the screens that a screen or the window carries over its own view.
Item {
    id: carrier

    required property ScreenList screens

    objectName: "children"
    anchors.fill: parent

    Repeater {
        model: carrier.screens

        delegate: ViewHost {
            id: place

            required property ViewController screen
            required property int entering
            required property int leaving

            readonly property rect frame: screen ? screen.frame : Qt.rect(0, 0, 0, 0)
            readonly property bool fills: frame.width <= 0
            property real shift: 0

            controller: screen
            visible: screen && !screen.hidden
            x: (fills ? 0 : frame.x) + shift * carrier.width
            y: fills ? 0 : frame.y
            width: fills ? carrier.width : frame.width
            height: fills ? carrier.height : frame.height

            function slideTo(end: real) {
                slide.to = end;
                slide.restart();
            }
            function fadeTo(end: real) {
                fade.to = end;
                fade.restart();
            }

            onLeavingChanged: {
                if (leaving === ScreenList.FromRight) slideTo(1);
                if (leaving === ScreenList.Fade) fadeTo(0);
            }
            Component.onCompleted: {
                if (entering === ScreenList.FromRight) { shift = 1; slideTo(0); }
                if (entering === ScreenList.Fade) { opacity = 0; fadeTo(1); }
            }

            // The second half of a double tap must not press what passes by, or what lies below.
            MouseArea {
                objectName: "slide"
                x: -place.x
                z: 1
                width: carrier.width
                height: place.height
                visible: slide.running
            }
            NumberAnimation { id: slide; target: place; property: "shift"; duration: 500; easing.type: Easing.InOutQuad }
            NumberAnimation { id: fade; target: place; property: "opacity"; duration: 500 }
        }
    }
}
