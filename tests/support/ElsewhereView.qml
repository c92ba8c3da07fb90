import News.Core

FormFrame {
    required property FormScreen controller

    screen: controller
}
