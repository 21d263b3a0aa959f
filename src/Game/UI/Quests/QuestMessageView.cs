namespace Tamberlyn.Game;

/// <summary>The HUD panel with the active quest, its progress and its reward. A click on it opens the quest list.</summary>
public sealed class QuestMessageView : Component
{
    const float ControlSize = 44;

    public Text title = null!;

    /// <summary>The goal, which is the quest's title.</summary>
    public Text description = null!;
    public Text itemAmount = null!;
    public Image itemIcon = null!;

    /// <summary>Everything below the header; the player can fold it away.</summary>
    public SceneObject dataContainer = null!;
    public SceneObject pointersCheckMarkGO = null!;
    public Highlightable highlight = null!;

    Text instructions = null!;
    QuestRewardRow rewardLayout = null!;
    Image foldIcon = null!;

    /// <summary>Whether the message also asks the player to open the quest list, which it does after the tutorial.</summary>
    bool isTutorialStep;

    /// <summary>Built hidden, at the top of its parent.</summary>
    public static QuestMessageView Build(Transform parent, Action onOpenList)
    {
        var plate = HudStyle.Plate(parent, "QuestMessage");
        plate.Hide();
        plate.Rect.Pin(Vector2.UnitY, default, new(520, 0)).FitContents();
        var column = plate.SceneObject.Add<VerticalLayout>();
        (column.ExpandWidth, column.Spacing, column.Padding) = (true, 4, new Padding(18, 12));
        AddClick(plate, onOpenList);
        var view = plate.SceneObject.Add<QuestMessageView>();
        view.AddHeader();
        view.AddDetails();
        view.highlight = Highlightable.Build(plate.Transform);
        view.highlight.ApplyTransforms(-6, -6);
        view.highlight.Hide();
        return view;
    }

    /// <param name="stepHint">Replaces the quest's own control hint, unless it is None.</param>
    /// <param name="stepThing">What that hint is about, if it is not what the quest asks for.</param>
    public void SetMessage(QuestData quest, int progress, QuestData.ControlHint stepHint = default, BaseData? stepThing = null)
    {
        var hint = stepHint == default ? quest.controlHint : stepHint;
        if (isTutorialStep && QuestSystem.questId != 0)
            EndTutorialStep();
        description.Localize(_ => quest.GetTitle());
        instructions.Localize(texts => $"{quest.GetDescription()}\n<color=#F2B84B>{GetThingHint(texts, stepThing)}{QuestData.GetControlHint(hint)}{GetBackpackHint(texts)}{GetListHint(texts)}</color>");
        itemAmount.Value = $"{progress}/{quest.amount}";
        itemIcon.Sprite = quest.icon ?? itemIcon.Sprite;
        rewardLayout.Set(quest);
    }

    public void UpdatePointerCheckMark() => pointersCheckMarkGO.SetActive(QuestSystem.PointersEnabled);

    public void TogglePointers()
    {
        QuestSystem.PointersEnabled = !QuestSystem.PointersEnabled;
        UpdatePointerCheckMark();
        QuestSystem.Existing?.Guidance.CompletelyClear();
    }

    public void ToggleData() => SetDataVisible(!dataContainer.ActiveSelf);

    /// <summary>The tutorial's last step: starts the chain, and asks the player to open the quest list.</summary>
    public void InitializeAsTutorialStep()
    {
        if (!QuestSystem.IsEnable || LocalPlayer.Instance?.playerInterface is not { } hub)
            return;
        isTutorialStep = true;
        highlight.Show();
        SetDataVisible(true);
        hub.questsMenu.onDisableAction = HideTutorialStep;
        QuestSystem.Instance.ShowCurrentTutorial();
    }

    /// <summary>The details stay unfolded, since they tell a new player what to do.</summary>
    public void HideTutorialStep()
    {
        if (!this.Exists() || !WorldEntity.IsGameReady)
            return;
        EndTutorialStep();
        QuestSystem.Existing?.UpdateQuestMessage();
    }

    protected override void OnEnable() => UpdatePointerCheckMark();

    static string GetThingHint(LocalizationData texts, BaseData? thing) => thing is null ? "" : $"{string.Format(texts.questHintFirst, thing.GetTranslatedTitle())} ";

    /// <summary>New players start with an empty quick bar, and find their tools only by accident.</summary>
    static string GetBackpackHint(LocalizationData texts) => QuestSystem.questId != 0 ? ""
        : Keys.Instance.touchControls ? $"\n{texts.questHintBackpackTouch}"
        : $"\n{string.Format(texts.questHintBackpack, Keys.Instance.inventory.DisplayName)}";

    static void AddClick(Graphic graphic, Action onClick)
    {
        graphic.RaycastTarget = true;
        var button = graphic.SceneObject.Add<Button>();
        (button.TargetGraphic, button.IsNavigable) = (graphic, false);
        button.OnClick.AddListener(onClick);
    }

    string GetListHint(LocalizationData texts) => !isTutorialStep ? ""
        : $"\n{texts.tutorialQuest1} {(Keys.Instance.touchControls ? texts.tutorialQuest2 : texts.questHintOpenList.Replace("{0}", Keys.Instance.quests.DisplayName))}";

    void EndTutorialStep()
    {
        isTutorialStep = false;
        highlight.Hide();
    }

    void SetDataVisible(bool value)
    {
        dataContainer.SetActive(value);
        foldIcon.Sprite = Theme.Current.Sprite(value ? "arrowUp" : "arrowDown");
    }

    void AddHeader()
    {
        var theme = Theme.Current;
        var header = Ui.Row(Transform, spacing: 8, name: "Header").Transform;
        title = MenuFrame.AddCaption(header, theme.smallSize, TextAnchor.MiddleLeft).Localize(static texts => texts.questTitle);
        title.Color = theme.textMuted;
        title.Rect.Stretch(height: 0);
        Ui.Hint(header).Localize(static texts => texts.questPointers).Wrap = false;
        var box = Ui.Icon(header, theme.Sprite("tickBox"), ControlSize - 8).Named("QuestPointers");
        AddClick(box, TogglePointers);
        pointersCheckMarkGO = Ui.Image(box.Transform, theme.Sprite("tickBoxOn")).SceneObject;
        foldIcon = Ui.Icon(header, theme.Sprite("arrowUp"), ControlSize).Named("FoldQuest");
        AddClick(foldIcon, ToggleData);
    }

    void AddDetails()
    {
        var details = Ui.Column(Transform, spacing: 6, name: "Details").Transform;
        dataContainer = details.SceneObject;
        var goal = Ui.Row(details, spacing: 12, name: "Goal").Transform;
        itemIcon = Ui.Icon(goal, null, 56);
        description = MenuFrame.AddCaption(goal, 28, TextAnchor.MiddleLeft);
        description.Rect.SetLayoutSize(width: 0).Stretch(height: 0);
        itemAmount = MenuFrame.AddCaption(goal, 28, TextAnchor.MiddleRight);
        itemAmount.Rect.SetLayoutSize(width: 90);
        instructions = Ui.Label(details, size: 22);
        rewardLayout = new QuestRewardRow(details, prefix: "", textSize: 22);
    }
}
