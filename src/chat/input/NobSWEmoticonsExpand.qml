import QtQuick

// The expansion panel: a photo from the album, or from the camera.
Rectangle {
    id: panel

    signal selectPhoto
    signal takePhoto

    objectName: "expansion panel"
    color: "#f3f6f7"

    NobSWImageSheetItem { x: 20; y: 20; title: "照片"; image: "cc_btn_card_normal"; onTapped: panel.selectPhoto() }
    NobSWImageSheetItem { x: 100; y: 20; title: "拍照"; image: "cc_btn_image_normal"; onTapped: panel.takePhoto() }
}
