namespace Tamberlyn.Game;

/// <summary>The quest views of the HUD.</summary>
public sealed partial class PlayerInterface
{
    const float ArrowSize = 170;

    public QuestMessageView questMessageView = null!;
    public QuestCompletedDialog questCompleteDialog = null!;
    public QuestsMenu questsMenu = null!;

    /// <summary>Shows what the player's quest camera draws.</summary>
    RawImage arrowTarget = null!;
    HudButton questsButton = null!;

    public void ShowQuestsMenu() => ShowView(questsMenu);

    /// <summary>Shows the quest message and the button of the quest list exactly while a quest is active.</summary>
    public void InitQuestView() => SetQuestViewVisible(QuestSystem.IsEnable && QuestSystem.Existing?.currentQuest is not null);

    public void SetQuestViewVisible(bool value)
    {
        questMessageView.SceneObject.SetActive(value);
        questsButton.SceneObject.SetActive(value);
    }

    /// <param name="marker">Null hides the arrow. Online worlds never show it.</param>
    public void UpdateArrowMarkerVisibility(RenderTexture? marker)
    {
        arrowTarget.Texture = marker;
        arrowTarget.SceneObject.SetActive(marker is not null && WorldEntity.Instance is { online: false });
    }

    void AddQuests()
    {
        var key = Keys.Instance.quests;
        questsMenu = AddWindow(QuestsMenu.Build(windows, static () => (QuestSystem.questId, QuestSystem.Instance.currentAmount)), closeKey: key);
        questsButton = AddButton(HudButtonId.Quests, "hudQuests", static texts => texts.quests, key, ShowQuestsMenu);
        AttentionMark.AddTo(questsButton.SceneObject, static () => SocialManager.HasWaitingReward);
        questMessageView = QuestMessageView.Build(questArea, ShowQuestsMenu);
        // Outside the main view, since many quests are completed in a crafting window.
        questCompleteDialog = QuestCompletedDialog.Build(Transform);
        // Below the achievement notifications, one of which appears just as the first quest starts.
        arrowTarget = Ui.Rect(mainView.Transform, "QuestArrow").Pin(new(0.5f, 1), new(0, -235), new(ArrowSize)).SceneObject.Add<RawImage>();
        arrowTarget.RaycastTarget = false;
        tipsView.Avoid(arrowTarget.Rect);
        UpdateArrowMarkerVisibility(null);
        InitQuestView();
    }
}
