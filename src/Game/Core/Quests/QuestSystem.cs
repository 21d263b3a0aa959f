namespace Tamberlyn.Game;

/// <summary>Runs the quest chain of a survival world for the local player. The world save stores only <see cref="questId"/> and <see cref="PointersEnabled"/>.</summary>
public sealed partial class QuestSystem : BehaviourSingleton<QuestSystem>
{
    public const int Locked = -1;

    public static bool isDebug;

    /// <summary>The index of the active quest, <see cref="Locked"/>, or the number of quests when all are done.</summary>
    public static int questId;
    public static bool IsEnable = true;
    public static bool PointersEnabled = true;

    /// <summary>The cell that the quest marker points at; zero if there is none.</summary>
    public static Vector3Int currentQuestTarget;

    public int currentAmount;

    /// <summary>Null until the chain starts, and after it has ended or been locked.</summary>
    public QuestData? currentQuest;
    public bool showCompletionDialogs = true;
    public bool cycleQuests = true;

    public QuestGuidance Guidance { get; }

    /// <summary>Whether the player has been warned that console commands end the quests.</summary>
    public bool WasLockAnnounced { get; set; }

    internal static PlayerInterface? Hub => LocalPlayer.Instance?.playerInterface;

    public QuestSystem() => Guidance = new(this);

    /// <summary>Sets the state of the world that is about to be opened. A negative id disables quests.</summary>
    public static void Load(int qId, bool enablePointers)
    {
        (questId, IsEnable, PointersEnabled, currentQuestTarget) = (qId, qId >= 0, enablePointers, default);
        LocalPlayer.Instance?.SetQuestCameraEnabled(IsEnable);
    }

    /// <summary>Ends the quests of this world for good, since the id is saved.</summary>
    public static void LockQuests()
    {
        if (Existing is { currentQuest: not null } system)
            system.Deactivate();
        (questId, IsEnable) = (Locked, false);
        LocalPlayer.Instance?.SetQuestCameraEnabled(false);
        Hub?.InitQuestView();
    }

    /// <summary>Activates the quest that <see cref="questId"/> names, or ends the chain.</summary>
    public void ShowCurrentTutorial()
    {
        if (LocalPlayer.Instance is { isInventoryLoaded: true })
            ActivateCurrentQuest();
        else
            ActivateLater().Forget();

        async Task ActivateLater()
        {
            await Task.Yield();
            if (this.Exists() && PlayerEntity.Instance is not null)
                ActivateCurrentQuest();
        }
    }

    public void SetQuest(int id)
    {
        if (!IsEnable)
            return;
        Log.D(isDebug, $"Id: {id}");
        TryShowQuestCompletionDialog();
        Deactivate();
        currentQuest = QuestDatabase.questDb[id];
        currentAmount = Math.Max(LoadAmount(currentQuest), currentQuest.questType == QuestData.QuestType.Craft ? CountHeld(currentQuest.doneBy) : 0);
        Hub?.InitQuestView();
        UpdateQuestMessage();
        // Goods that the player already holds count.
        OnResourcesChanged();
        if (HasBuiltAlready())
            CompleteQuest();
    }

    public void CompleteQuest()
    {
        if (!IsEnable || currentQuest is not { } quest)
            return;
        GrantReward(quest);
        LocalPlayer.Instance?.AddExpirience(quest.exp);
        AudioManager.Instance?.PlaySoundSuccess();
        AnalyticsManager.LogEvent($"quest_complete_{questId}");
        currentAmount = 0;
        questId++;
        SaveProgress();
        ShowCurrentTutorial();
    }

    public void UpdateQuestMessage()
    {
        if (IsEnable && currentQuest is not null)
            Hub?.questMessageView.SetMessage(currentQuest, currentAmount, Guidance.StepHint, Guidance.StepThing);
    }

    public void TryShowQuestCompletionDialog()
    {
        // The ids are equal when the active quest is only activated again.
        if (showCompletionDialogs && currentQuest is not null && currentQuest.id != questId)
            Hub?.questCompleteDialog.ShowCompletedDialog(currentQuest);
    }

    protected override void Initialize() => SubscribeToEvents();

    protected override void OnFrame()
    {
        if (PointersEnabled)
            Guidance.HighlightCurrentQuestTarget();
    }

    void ActivateCurrentQuest()
    {
        if (WorldEntity.Instance is not { mode: WorldMode.Survival } || !IsEnable)
        {
            LockQuests();
            return;
        }
        Log.D(isDebug, $"Activate questId {questId}");
        // A saved id can be beyond the end if quests have been removed from the file.
        if (questId < QuestDatabase.questDb.Length)
            SetQuest(questId);
        else if (cycleQuests)
        {
            if (currentQuest is not null)
                NetworkManager.ShowChatLine(LocalizationManager.GetLocalizeData().questsBeginAgain);
            SetQuest(questId = 0);
        }
        else
            EndChain();
    }

    void EndChain()
    {
        Log.D(isDebug, "All quests done!");
        if (currentQuest is not null)
            Hub?.questCompleteDialog.ShowAllCompleted(currentQuest);
        PointersEnabled = false;
        Deactivate();
        Hub?.InitQuestView();
    }

    void Deactivate()
    {
        Guidance.CompletelyClear();
        Guidance.ResetQuestStep();
        (currentQuest, currentAmount) = (null, 0);
    }
}
