/*
 * Builds the gallery's interface sample from nested layout calls. Build places the sign, creates
 * the screen hidden, and adds a corner button whose handler flips the screen's active state;
 * BuildScreen can also be called alone and returns a canvas that it has not hidden. Each window
 * comes from AddWindow, which returns the column that one of the fill methods then adds its
 * controls to. No static field holds what is built: the button's handler keeps the screen, and the
 * preview's component keeps its camera.
 */
using System.Numerics;

namespace Tamberlyn.Game;

/// <summary>
/// Every themed UI control and a sample text in each supported language, toggled with F1, plus a world-space sign.
/// </summary>
static class UiExhibit
{
    /// <summary>
    /// Each language is named in the language itself. The Arabic sample puts the digits 64 inside
    /// right-to-left text, and the Thai and Japanese ones have no spaces at which a line could
    /// break.
    /// </summary>
    static readonly (string Language, string Greeting)[] greetings =
    [
        ("English", "Build your world, block by block."),
        ("Русский", "Построй свой мир, блок за блоком."),
        ("Українська", "Збудуй свій світ, блок за блоком."),
        ("Deutsch", "Baue deine Welt, Block für Block."),
        ("Español", "¡Construye tu mundo, bloque a bloque!"),
        ("Français", "Bâtis ton monde, bloc après bloc."),
        ("Italiano", "Costruisci il tuo mondo, blocco dopo blocco."),
        ("Português", "Construa o seu mundo, bloco a bloco."),
        ("Bahasa Indonesia", "Bangun duniamu, balok demi balok."),
        ("Türkçe", "Dünyanı blok blok inşa et."),
        ("Tiếng Việt", "Xây dựng thế giới của bạn, từng khối một."),
        ("العربية", "ابنِ عالمك مكعباً بعد مكعب (64 لوناً)."),
        ("हिन्दी", "अपनी दुनिया बनाओ, एक-एक ब्लॉक जोड़कर।"),
        ("ไทย", "สร้างโลกของคุณทีละบล็อกแล้วออกผจญภัย"),
        ("日本語", "ブロックをひとつずつ積んで、世界をつくろう。"),
    ];

    /// <summary>
    /// Appended to the icon folder's path in AddLists, so each name must match a sprite there.
    /// </summary>
    static readonly string[] items = ["pickIron", "swordGold", "appleRed", "bread", "bowWood", "bucketWater", "cuirassIron"];

    public static void Build(Vector3 position)
    {
        AddSign(position);
        var screen = BuildScreen();
        screen.SceneObject.SetActive(false);
        // A canvas of its own, because a button inside the screen would disappear with it and
        // could not bring it back.
        var corner = Ui.Canvas("GalleryCorner", CanvasOrder.WorldDialogs);
        var button = Ui.Button(corner.Transform, "Interface (F1)", () => screen.SceneObject.SetActive(!screen.SceneObject.ActiveSelf), ButtonKind.Primary);
        button.Rect.Pin(new(1, 0), new(-12, 8), new(250, 56));
        button.Shortcut = Key.F1;
    }

    public static Canvas BuildScreen()
    {
        var canvas = Ui.Canvas("InterfaceExhibit", CanvasOrder.Hud);
        var columns = Ui.Row(canvas.Transform, spacing: 32);
        columns.Padding = new Padding(40, 40, 40, 76);
        columns.ExpandHeight = true;
        AddControls(AddWindow(columns, "Controls", 560));
        AddLanguages(AddWindow(columns, "Languages", 640));
        AddLists(AddWindow(columns, "Lists", 0));
        return canvas;
    }

    /// <summary>Adds a world-space canvas, at 100 canvas units per world unit.</summary>
    static void AddSign(Vector3 position)
    {
        var canvas = new SceneObject("Sign", null, new RectTransform()).Add<Canvas>();
        canvas.Overlay = false;
        // At the scale of 0.01 set below, this is 4.3 by 1.2 world units.
        canvas.Rect.Size = new Vector2(430, 120);
        canvas.Rect.Position = position + Vector3.UnitY * 1.5f;
        canvas.Rect.LocalScale = new Vector3(0.01f);
        Ui.Panel(canvas.Transform);
        var text = Ui.Label(canvas.Transform, "Welcome!\n<size=70%>Right mouse button: look around</size>", 34, alignment: TextAnchor.MiddleCenter);
        text.Wrap = false;
    }

    /// <summary>
    /// A width of 0 or less means no fixed width: the panel stretches instead. Lists passes 0,
    /// while Controls and Languages ask for 560 and 640 units.
    /// </summary>
    static VerticalLayout AddWindow(HorizontalLayout columns, string title, float width)
    {
        var panel = Ui.Panel(columns.Transform, title);
        if (width > 0)
            panel.Rect.SetLayoutSize(width: width);
        else
            panel.Rect.Stretch();
        var column = Ui.Column(panel.Transform, padding: Theme.Current.padding);
        Ui.Title(column.Transform, title);
        return column;
    }

    static void AddControls(VerticalLayout column)
    {
        var parent = column.Transform;
        Ui.Button(parent, "Play", kind: ButtonKind.Primary);
        var pair = Ui.Row(parent);
        pair.ExpandWidth = true;
        Ui.Button(pair.Transform, "Settings");
        Ui.Button(pair.Transform, "Delete", kind: ButtonKind.Danger);
        var icons = Ui.Row(parent);
        foreach (var icon in (string[])["home", "search", "gear", "chat", "person", "close"])
            Ui.IconButton(icons.Transform, icon);
        var locked = Ui.Button(parent, "Not yet", kind: ButtonKind.Special);
        locked.Interactable = false;
        Ui.Input(parent, "Name of your world");
        Ui.Dropdown(parent, ["Peaceful", "Easy", "Normal", "Hard"], 2);
        var progress = Ui.ProgressBar(parent);
        // The handler captures the bar, so the bar has to exist first. Dividing by 100 turns the
        // slider's range of 0 to 100 into a fill of 0 to 1.
        Ui.Slider(parent, 0, 100, 60, value => progress.FillAmount = value / 100);
        // Matches the slider's start value, 60 / 100, so the two agree before anyone moves the
        // slider.
        progress.FillAmount = 0.6f;
        Ui.Toggle(parent, "Show clouds", isOn: true);
        var choice = Ui.Row(parent, spacing: 8);
        var group = choice.SceneObject.Add<ToggleGroup>();
        Ui.Toggle(choice.Transform, "Survival", isOn: true, group);
        Ui.Toggle(choice.Transform, "Building", isOn: false, group);
        AddCameraPreview(parent);
    }

    /// <summary>Shows a second camera's render texture, as previews and portraits do.</summary>
    static void AddCameraPreview(Transform parent)
    {
        // The camera has no parent, so it stands in the world and not under the canvas. Hiding the
        // screen does not deactivate it, which is why PreviewCameraSwitch is needed.
        var camera = new SceneObject("Portrait", null).Add<Camera>();
        camera.Transform.Position = new Vector3(-2.6f, 1.5f, -2.4f);
        camera.Transform.Euler = new Vector3(6, 20, 0);
        camera.FieldOfView = 40;
        camera.Target = new RenderTexture(500, 118);
        var preview = Ui.Rect(parent, "Portrait").SetLayoutSize(height: 118).SceneObject.Add<RawImage>();
        preview.Texture = camera.Target;
        // The component sits on the preview, so its callbacks follow the preview's visibility and
        // not the camera's. Camera is set at once, before either callback reads it.
        preview.SceneObject.Add<PreviewCameraSwitch>().Camera = camera;
    }

    /// <summary>Enables a camera only while its preview is visible.</summary>
    sealed class PreviewCameraSwitch : Component
    {
        public Camera Camera = null!;

        /// <summary>
        /// Frames reach this component only while the preview is active, so the camera comes back
        /// on the first frame after the screen is shown.
        /// </summary>
        protected override void OnFrame() => Camera.Enabled = true;

        protected override void OnDisable() => Camera.Enabled = false;
    }

    static void AddLanguages(VerticalLayout column)
    {
        var list = Ui.ScrollList(column.Transform, spacing: 10);
        foreach (var (language, greeting) in greetings)
        {
            var entry = Ui.Column(list.Content, spacing: 0);
            Ui.Hint(entry.Transform, language);
            Ui.Label(entry.Transform, greeting);
        }
    }

    static void AddLists(VerticalLayout column)
    {
        var parent = column.Transform;
        Ui.Heading(parent, "Rich text");
        Ui.Label(parent, "<b>Iron pickaxe</b> <color=red>+3</color>\nNeeds <color=#EBAE3F>level 12</color>, <size=20>small print included.</size>");
        var outlined = Ui.Label(parent, "Over any ground", 34, Color.White);
        outlined.Bold = true;
        outlined.OutlineWidth = 3;
        Ui.Heading(parent, "Slots");
        var grid = Ui.Grid(parent, new Vector2(80), columns: 6);
        // Two rows of six. Slots 0 to 6 get an icon from items and 7 to 11 stay empty; slot 2
        // shows the selected look behind its icon.
        for (var i = 0; i < 12; i++)
        {
            var slot = Ui.Slot(grid.Transform);
            if (i == 2)
                slot.Sprite = Theme.Current.Sprite("slotSelected");
            if (i < items.Length)
                Ui.Icon(slot.Transform, Assets.Load<Sprite>("Textures/Icons/Items/" + items[i]), 64);
        }
        Ui.Heading(parent, "Worlds");
        var list = Ui.ScrollList(parent);
        for (var i = 1; i <= 12; i++)
        {
            var card = Ui.Card(list.Content);
            card.Rect.SetLayoutSize(height: 84);
            var row = Ui.Row(card.Transform, padding: 12);
            Ui.Label(row.Transform, $"Island {i}").Rect.Stretch(height: 0);
            Ui.Button(row.Transform, "Open").Rect.SetLayoutSize(width: 130, height: 56);
        }
    }
}
