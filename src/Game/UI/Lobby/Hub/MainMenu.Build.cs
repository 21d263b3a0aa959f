namespace Tamberlyn.Game;

public sealed partial class MainMenu
{
    const float Margin = 64;
    const float ColumnWidth = 480;
    const float LogoWidth = 680;

    static readonly Vector2 pagerSize = new(384, 216);

    static Texture2D? shadeTexture;

    Transform buttons = null!;
    Button continueButton = null!;
    Text lastWorldName = null!;
    WorldThumbnail lastWorldThumbnail = null!;

    public ImagePageView Pager { get; private set; } = null!;

    /// <summary>A column at the right edge, below the currencies, for the reward buttons.</summary>
    public Transform RewardColumn { get; private set; } = null!;

    public static MainMenu Build(Transform canvas, LobbyStage stage)
    {
        var root = Ui.Rect(canvas, nameof(MainMenu));
        // Not in OnCreate, which waits while the menu is hidden during loading.
        var menu = Instance = root.SceneObject.Add<MainMenu>();
        // The stage leaves room for the buttons at the left.
        root.Mirrors = false;
        AddShade(root);
        var logo = Ui.Icon(root, "logo");
        logo.Rect.Pin(new(0, 1), new(Margin - 12, -Margin), logo.Rect.SizeDelta * (LogoWidth / logo.Rect.SizeDelta.X));
        menu.AddCharacter(stage);
        menu.AddPlayButtons();
        menu.AddPager();
        var rewards = Ui.Column(root, spacing: 12, name: "Rewards");
        rewards.Rect.Pin(Vector2.One, new(-24, -112), new(280, 480));
        rewards.Rect.Mirrors = true;
        menu.RewardColumn = rewards.Transform;
        menu.AddRewardButtons();
        return menu;
    }

    /// <summary>Appends a button to the column below Play.</summary>
    /// <param name="name">The object name, for drives.</param>
    /// <param name="icon">A sprite of the theme.</param>
    /// <param name="caption">The button's text.</param>
    /// <param name="onClick">Usually opens a window.</param>
    public Button AddButton(string name, string icon, TextSource caption, Action onClick)
    {
        var button = GameUi.Button(buttons, name, caption, onClick);
        button.Rect.SetLayoutSize(height: 72);
        button.AddIcon(Theme.Current.Sprite(icon));
        return button;
    }

    /// <summary>Adds an invisible rectangle that stays over an object of the stage and receives its pointer events.</summary>
    /// <param name="name">The object name, for drives.</param>
    /// <param name="anchor">The middle of the object's base.</param>
    /// <param name="size">Width and height in blocks.</param>
    public Image AddStageArea(string name, Transform anchor, Vector2 size)
    {
        var area = Ui.Image(Transform, null, Color.Clear, name);
        area.RaycastTarget = true;
        area.SceneObject.Add<StageOverlay>().Follow(anchor, size);
        return area;
    }

    /// <summary>Darkens the scene towards the left edge, so that the logo and the buttons stand out.</summary>
    static void AddShade(Transform parent)
    {
        const int Steps = 128;
        if (shadeTexture is null)
        {
            shadeTexture = new Texture2D(Steps, 1) { Wrap = TextureWrap.Clamp };
            for (var x = 0; x < Steps; x++)
                shadeTexture[x, 0] = new Pixel(10, 18, 36, (byte)(75 * (1 + MathF.Cos(MathF.PI * x / (Steps - 1)))));
        }
        var shade = Ui.Rect(parent, "Shade").Anchor(Vector2.Zero, new(0.48f, 1)).SceneObject.Add<RawImage>();
        (shade.Texture, shade.RaycastTarget) = (shadeTexture, false);
    }

    void AddCharacter(LobbyStage stage)
    {
        var area = AddStageArea("LookPreview", stage.CharacterAnchor, new(1.1f, 1.8f));
        area.SceneObject.Add<RotationPreviewModel>().model = stage.Character.Model;
        nameInputField = Ui.Input(area.Transform, onEndEdit: SetNickname).Named("Nickname");
        nameInputField.Rect.Pin(new(0.5f, 1), new(0, 76), new(330, 60));
        nameInputField.CharacterLimit = PlayerSaveUtil.MaxNickLength;
        nameInputField.SelectsAllOnClick = true;
        nameInputField.CharacterFilter = ValidateEmptySpace;
        nameInputField.SetSilently(PlayerSaveUtil.GetPlayerNick());
        Ui.Icon(nameInputField.Transform, "pencil").Rect.Pin(new(1, 0.5f), new(-10, 0), new(36));
    }

    void AddPlayButtons()
    {
        var column = Ui.Column(Transform, spacing: 12, name: "Buttons");
        column.Rect.Pin(Vector2.Zero, new(Margin), new(ColumnWidth, 720));
        column.ChildAlignment = TextAnchor.LowerLeft;
        column.Rect.Mirrors = true;
        buttons = column.Transform;
        // Above the others, so that they stay in place when it appears.
        continueButton = Ui.Button(buttons, "", ContinueLastWorld, ButtonKind.Special).Named("Continue");
        continueButton.Rect.SetLayoutSize(height: 112);
        var caption = continueButton.Caption().Localize(static texts => texts.continueWorld);
        caption.Alignment = TextAnchor.MiddleLeft;
        caption.Rect.Anchor(new(0, 0.5f), Vector2.One).SizeDelta = new(-160, 0);
        caption.Rect.AnchoredPosition = new(80, 0);
        lastWorldName = WorldCard.AddName(continueButton.Content!);
        lastWorldName.Rect.Anchor(Vector2.Zero, new(1, 0.5f)).SizeDelta = new(-160, 0);
        lastWorldName.Rect.AnchoredPosition = new(80, 2);
        var thumbnail = Ui.Image(continueButton.Content, null, name: "Thumbnail");
        thumbnail.Rect.Pin(new(0, 0.5f), new(0, 1), new(144, 81));
        lastWorldThumbnail = thumbnail.SceneObject.Add<WorldThumbnail>();
        continueButton.Hide();

        var play = GameUi.Button(buttons, "Play", static texts => texts.play, OnClickPlay, ButtonKind.Primary);
        play.Rect.SetLayoutSize(height: 132);
        play.Caption().FontSize = 64;
    }

    void AddPager()
    {
        const float Border = 10, FooterHeight = 44;
        var panel = Ui.Panel(Transform, "Pager");
        panel.Rect.Pin(new(1, 0), new(-32, Margin), pagerSize + new Vector2(2 * Border, 2 * Border + FooterHeight));
        Pager = panel.SceneObject.Add<ImagePageView>();
        Pager._image = Ui.Image(panel.Transform, null);
        Pager._image.PreserveAspect = true;
        Pager._image.Rect.Pin(new(0.5f, 1), new(0, -Border), pagerSize);
        Pager.titleText = WorldCard.AddName(panel.Transform);
        Pager.titleText.Rect.Pin(Vector2.Zero, new(2 * Border, Border), new(240, FooterHeight));
        var dots = Ui.Row(panel.Transform, spacing: 4, name: "Dots");
        dots.ChildAlignment = TextAnchor.MiddleRight;
        Pager.pagesHolder = dots.Rect.Pin(new(1, 0), new(-2 * Border, Border), new(250, FooterHeight));
        (Pager.activeSprite, Pager.inactiveSprite) = (Theme.Current.Sprite("radioOn"), Theme.Current.Sprite("radio"));
        Pager.pageProto = new Template("PageDot", static () => Ui.Icon(null, (Sprite?)null, 22).SceneObject);
        panel.SceneObject.SetActive(GameDataBase.Instance.imagePageViewDataList.Count > 0);
    }
}
