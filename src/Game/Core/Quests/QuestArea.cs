/*
 * Connects the quests to the rest of the game: it supplies the start step that initializes the
 * quest database, registers the assets, and adds QuestSystem to the world scene. It also offers
 * sample screens with fixed data, and drive commands and values that control and read the running
 * quest.
 */
namespace Tamberlyn.Game;

sealed class QuestArea : GameArea
{
    /// <summary>
    /// The message sample also shows the quest before this one, so the database needs both 3 and 4.
    /// </summary>
    const int SampleQuest = 4;

    public override IEnumerable<StartStep> StartSteps => [new(StartOrder.Quests, "QuestDatabase.Initialize", QuestDatabase.Initialize)];

    public override IEnumerable<ScreenSample> Screens =>
    [
        new("quests", static canvas => QuestsMenu.Build(canvas, static () => (SampleQuest, 4)).Show()),
        new("quests-first-visit", static canvas => QuestsMenu.Build(canvas, static () => (0, 0)).Show()),
        new("quest-message", OpenMessage),
    ];

    public override void RegisterContent()
    {
        Assets.Register(QuestDatabase.AssetPath, QuestDatabase.Load);
        QuestArrow.RegisterContent();
    }

    public override void BuildWorldScene() => new SceneObject("Quests").Add<QuestSystem>();

    /// <summary>tools/drives/README.md lists them.</summary>
    public override void RegisterDriveCommands()
    {
        DriveCommands.RegisterAction("start-quest N", static line =>
        {
            // Read outside the returned action, which then captures only the number.
            var id = line.Integer(1);
            return () =>
            {
                QuestSystem.LockQuests();
                QuestSystem.Load(id, enablePointers: true);
                QuestSystem.Instance.ShowCurrentTutorial();
            };
        });
        DriveCommands.Register("follow-quest", static _ => static () => new QuestFollower().CompleteActiveQuest());
        // Null both without a quest system and without an active quest.
        DriveValues.Register("quest", static () => QuestSystem.Existing?.currentQuest?.id);
        DriveValues.Register("quest-progress", static () => QuestSystem.Existing?.currentAmount);
        // The default cell means no target, so a target at (0, 0, 0) also reads as null.
        DriveValues.Register("quest-target", static () => QuestSystem.currentQuestTarget == default ? null : (object)(Vector3)QuestSystem.currentQuestTarget);
    }

    static void OpenMessage(Transform canvas)
    {
        var message = QuestMessageView.Build(Ui.Rect(canvas).Pin(Vector2.UnitY, new(HudStyle.Margin, -112), new(560, 150)), static () => Log.Info("Chosen: quests"));
        message.SetMessage(QuestDatabase.questDb[SampleQuest], 4);
        message.Show();
        QuestCompletedDialog.Build(canvas).ShowCompletedDialog(QuestDatabase.questDb[SampleQuest - 1]);
    }
}
