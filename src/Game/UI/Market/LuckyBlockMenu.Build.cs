/*
 * Assembles the lucky box window: a showcase with a 3D chest and the main prize, the strip of
 * rewards, and a row of three roll buttons. The chest stands on a stage outside the window's
 * hierarchy, and a camera there renders it into a texture that the window shows as an image. The
 * stage is left switched off; OnEnable and OnDisable toggle it with the window, and OnDestroy
 * removes it. LuckyBlockManager has to be available before Build, since the costs are read here.
 */
namespace Tamberlyn.Game;

public sealed partial class LuckyBlockMenu
{
    const float BoxSize = 400;
    /// <summary>
    /// Feeds the icon and the caption of the prize card; what a roll grants is decided by
    /// LuckyBlockManager.
    /// </summary>
    const int MainPrizeDiamonds = 500;

    /// <summary>Out of sight of the look preview's camera, which draws the same layer.</summary>
    static readonly Vector3 stagePosition = new(0, -50, 0);

    /// <summary>Builds the window, closed.</summary>
    public static LuckyBlockMenu Build(Transform parent)
    {
        LuckyBlockMenu menu = null!;
        var frame = new MenuFrame(parent, nameof(LuckyBlockMenu), static texts => texts.luckyBox, MenuFrame.FullSize, () => menu.Hide());
        menu = frame.Root.Add<LuckyBlockMenu>();
        frame.AddCurrencyView();
        menu.BuildShowcase(Ui.Rect(frame.Content, "Showcase").Stretch());
        menu.strip = LuckyBlockStrip.Build(frame.Content);
        var rolls = Ui.Row(frame.Content, spacing: 24);
        rolls.Rect.Stretch(height: 0);
        menu.commonRollButton = menu.AddRollButton(rolls.Transform, LuckyBlockManager.RollType.Common, static texts => texts.commonBox, Theme.Current.green);
        menu.rareRollButton = menu.AddRollButton(rolls.Transform, LuckyBlockManager.RollType.Rare, static texts => texts.rareBox, Theme.Current.blue);
        menu.epicRollButton = menu.AddRollButton(rolls.Transform, LuckyBlockManager.RollType.Epic, static texts => texts.epicBox, Theme.Current.gold);
        return menu;
    }

    void BuildShowcase(RectTransform area)
    {
        // Created without a parent, so destroying the window doesn't take it along and OnDestroy
        // has to do it.
        luckyBoxRender = new SceneObject("LuckyBoxStage");
        luckyBoxRender.Transform.Position = stagePosition;
        var box = Assets.Load<FigureModel>(ChestEntity.ModelPath)!.Build(luckyBoxRender.Transform);
        (box.Transform.LocalPosition, box.Transform.LocalEuler) = (new(0, 0.3f, 0), new(14, -24, 0));
        box.Renderer.Material!.Shader = Shader.Find("Portrait");
        boxAnimator = box.Animator!;
        // Applied once the model is built, and to the same layer that the camera below is given;
        // on another layer the chest would be missing from the picture.
        RenderLayers.SetLayer(box.Transform, RenderLayers.LookPreview);
        var image = Ui.Rect(area, "Box").Pin(new(0.5f, 0), new(0, -30), new(BoxSize)).SceneObject.Add<RawImage>();
        // The picture takes no part in hit tests, so it can't catch clicks.
        image.RaycastTarget = false;
        image.Texture = PortraitCamera.Build("Camera", luckyBoxRender.Transform, RenderLayers.LookPreview, distance: 3.1f).Show();
        luckyBoxRender.SetActive(false);

        var prize = Ui.Card(area, "MainPrize").Rect.Pin(new(0, 0.5f), new(0, 20), new(500, 200));
        // The icon spans 20 to 180 across the card, and both texts start at 196 and end at 486,
        // within its width of 500.
        Ui.Icon(prize, CurrencyManager.GetCurrencyImage(new(CurrencyType.Diamonds, MainPrizeDiamonds)), 160).Rect.Pin(new(0, 0.5f), new(20, 0), new(160));
        var header = Ui.Label(prize, color: Theme.Current.textMuted).Localize(static texts => texts.mainLuckyBlockPrize);
        header.Rect.Pin(new(0, 0.5f), new(196, 30), new(290, 44));
        var amount = MenuFrame.AddCaption(prize, 36, TextAnchor.MiddleLeft).Localize(static texts => $"{texts.diamonds} x{MainPrizeDiamonds}");
        amount.Color = Theme.Current.gold;
        amount.Rect.Pin(new(0, 0.5f), new(196, -20), new(290, 56));
    }

    Button AddRollButton(Transform row, LuckyBlockManager.RollType type, TextSource title, Color color)
    {
        var card = Ui.Slot(row);
        card.Rect.SetLayoutSize(height: 112).Stretch(height: 0);
        var label = MenuFrame.AddCaption(card.Transform, Theme.Current.headingSize, TextAnchor.MiddleLeft).Localize(title);
        label.Color = color;
        // The right inset of 270 keeps the title clear of the button, which takes 240 + 18 = 258.
        label.Rect.Fill(28, 10, 270, 10);
        var isForVideo = type == LuckyBlockManager.RollType.Common;
        // The caption starts empty. For the common roll OnFrame fills it with the waiting time or
        // the word for free; the other two show their cost through a currency view.
        var button = Ui.Button(card.Transform, "", () => OnClickRoll(type), isForVideo ? ButtonKind.Primary : ButtonKind.Special).Named($"{type}Roll");
        button.Rect.Pin(new(1, 0.5f), new(-18, 0), new(240, 76));
        if (isForVideo)
            button.AddIcon(Theme.Current.Sprite("play"), 44);
        else
            CurrencyViewEntry.Build(button.Content!, iconSize: 48, fontSize: 32).SetData(Box.GetCost(type));
        return button;
    }
}
