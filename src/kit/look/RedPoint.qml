import QtQuick

// Says that something new waits here.
Rectangle {
    width: 6
    height: width
    radius: width / 2
    color: Colors.warning
}
