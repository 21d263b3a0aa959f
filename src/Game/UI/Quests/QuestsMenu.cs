/*
 * Lists the quests of the quest database as rows, with those before the active quest completed and
 * the active one framed. Build creates the window a single time, and OnEnable then brings it up to
 * date whenever it is shown: it reads the progress, adds missing rows, refills the rest, writes
 * the totals and scrolls to the active row. The speech bubbles advance through OnNextTutPressed,
 * and their position outlives a closed window because it is kept in fields. OnDisable hands
 * control to the action that a caller may have left in onDisableAction.
 */
using System.Collections;

namespace Tamberlyn.Game;

/// <summary>The list of all quests. At the start of the chain, speech bubbles explain it once.</summary>
public sealed class QuestsMenu : Component
{
    const float AchievementsWidth = 260;

    /// <summary>Runs once, when the window is hidden next.</summary>
    public Action? onDisableAction;
    public Text completedTitle = null!;
    public Text rewardsTitle = null!;
    public readonly List<QuestMenuEntry> entries = [];

    Func<(int QuestId, int Amount)> getProgress = null!;
    Button achievementsButton = null!;
    ScrollView list = null!;
    Highlightable highlight = null!;
    TutorialGuy[] tutGuys = [];
    SceneObject tutGuysButton = null!;
    /// <summary>
    /// Set by the click that passes the last bubble. It lives only as long as this component, so a
    /// newly built menu starts with false.
    /// </summary>
    bool wasShownOnce;
    /// <summary>
    /// Index into tutGuys. After the last bubble it equals the length of the array, which matches
    /// no bubble.
    /// </summary>
    int currentTutGuy;

    /// <summary>Built hidden.</summary>
    /// <param name="getProgress">The active quest and its progress; read whenever the window opens.</param>
    public static QuestsMenu Build(Transform parent, Func<(int QuestId, int Amount)> getProgress)
    {
        // Declared before the frame because the back callback captures the variable. It is still
        // null while the frame is built and is set on the line after that.
        QuestsMenu? menu = null;
        var frame = new MenuFrame(parent, nameof(QuestsMenu), static texts => texts.quests, MenuFrame.FullSize with { X = 1280 }, () => menu!.OnBackPressed());
        menu = frame.Root.Add<QuestsMenu>();
        menu.getProgress = getProgress;
        menu.completedTitle = Ui.Heading(frame.Header);
        Ui.Space(frame.Header);
        menu.rewardsTitle = Ui.Heading(frame.Header);
        menu.completedTitle.Wrap = menu.rewardsTitle.Wrap = false;
        Ui.Icon(frame.Header, Theme.Current.Sprite("gold"), 48);
        Ui.Space(frame.Header);
        menu.achievementsButton = GameUi.Button(frame.Header, "Achievements", static texts => texts.achievements, SocialManager.ShowAchievementsView);
        menu.achievementsButton.Rect.SetLayoutSize(width: AchievementsWidth);
        AttentionMark.AddTo(menu.achievementsButton.SceneObject, static () => SocialManager.HasWaitingReward);
        menu.list = Ui.ScrollList(frame.Content, spacing: 8);
        menu.list.Rect.Stretch();
        menu.highlight = Highlightable.Build(menu.list.Content);
        menu.AddBubbles(frame.Content);
        return menu;
    }

    public void OnBackPressed() => this.Hide();

    public void OnNextTutPressed()
    {
        // With three bubbles the clicks give 1, 2 and 3, and the third ends the introduction. If
        // the window is closed after the first click, it continues with the second bubble when it
        // opens again.
        wasShownOnce = ++currentTutGuy >= tutGuys.Length;
        UpdateBubbles(isShown: !wasShownOnce);
    }

    protected override void OnEnable()
    {
        // The lobby signs in, and "--world" skips it.
        achievementsButton.SceneObject.SetActive(SocialManager.IsAuthenticated);
        var (quests, (activeId, amount)) = (QuestDatabase.questDb, getProgress());
        // Rows stay when the window is hidden, so the first opening builds them all and later ones
        // only refill them.
        while (entries.Count < quests.Length)
            entries.Add(QuestMenuEntry.Build(list.Content, $"Quest{entries.Count}"));
        foreach (var (i, quest) in quests.Index())
        {
            entries[i].Initialize(quest);
            entries[i].SetCompleted(i < activeId);
            // With activeId 2 and amount 5, rows 0 and 1 show their full quest.amount, row 2 shows
            // 5, and later rows keep what Initialize has set.
            if (i <= activeId)
                entries[i].SetCurrentAmount(i < activeId ? quest.amount : amount);
        }
        // Quests are finished in order, so the active index is also the number of completed ones.
        // The clamp keeps the count and the sum within the list: of 10 quests, an index of 10 or
        // more gives 10/10.
        var completed = Math.Clamp(activeId, 0, quests.Length);
        completedTitle.Localize(texts => $"{texts.completed} {completed}/{quests.Length}");
        rewardsTitle.Localize(texts => $"{texts.reward} {SumRewards(quests.Take(completed))}/{SumRewards(quests)}");
        // The bubbles belong to the first quest. Once activeId reaches 1 they stay hidden, even if
        // the player has not clicked through them.
        UpdateBubbles(isShown: !wasShownOnce && QuestSystem.PointersEnabled && activeId < 1);
        FrameRow(activeId);
        StartRoutine(FrameNewRow());

        // New rows are laid out only after this frame.
        IEnumerator FrameNewRow()
        {
            yield return null;
            FrameRow(activeId);
        }

        static int SumRewards(IEnumerable<QuestData> quests) => quests.Sum(static quest => quest.reward.amount);
    }

    protected override void OnDisable()
    {
        // The field is cleared before the action runs, so an action that sets a new one, or shows
        // and hides the window again, neither loses it nor runs twice.
        var action = onDisableAction;
        onDisableAction = null;
        SafeEvent.Raise(action);
    }

    /// <summary>Frames the row, if it exists, and scrolls so that the next rows are visible too.</summary>
    void FrameRow(int index)
    {
        const int RowsAhead = 3;
        // Null for an index outside the list, as when all quests are completed. The highlight is
        // then hidden and nothing scrolls.
        var row = entries.ElementAtOrDefault(index);
        highlight.SceneObject.SetActive(row is not null);
        if (row is null)
            return;
        // As a child of the row, the frame moves with it when the list scrolls.
        highlight.Transform.SetParent(row.Transform);
        // Within the row, or the list would clip the frame.
        highlight.ApplyTransforms(0, 0);
        // ScrollIntoView works from the rows' positions, so the layout has to be up to date first.
        Layout.RebuildNow((RectTransform)Transform);
        // The row ahead comes first and the active row last, so that the active row wins if both
        // do not fit. With 10 rows and index 8, the row ahead is 9 and not 11.
        list.ScrollIntoView((RectTransform)entries[Math.Min(index + RowsAhead, entries.Count - 1)].Transform);
        list.ScrollIntoView((RectTransform)row.Transform);
    }

    void AddBubbles(Transform parent)
    {
        var row = Ui.Row(parent, name: "Introduction").Rect.Stretch(height: 0);
        // Names of LocalizationData members, taken with nameof so that renaming one cannot leave a
        // stale key. Their order is the order in which the bubbles appear.
        string[] keys = [nameof(LocalizationData.questsIntroList), nameof(LocalizationData.questsIntroRewards), nameof(LocalizationData.questsIntroPointers)];
        tutGuys = Array.ConvertAll(keys, key => TutorialGuy.Build(row, key));
        foreach (var bubble in tutGuys)
            ((RectTransform)bubble.Transform).SetLayoutSize(width: 0).Stretch(height: 0);
        var next = GameUi.Button(row, "NextHint", static texts => texts.next, OnNextTutPressed, ButtonKind.Primary);
        next.Rect.SetLayoutSize(200, Theme.Current.controlHeight);
        tutGuysButton = next.SceneObject;
    }

    void UpdateBubbles(bool isShown)
    {
        // The button's parent is the row that also holds the bubbles, so this switches the whole
        // introduction.
        tutGuysButton.Transform.Parent!.SceneObject.SetActive(isShown);
        foreach (var (i, bubble) in tutGuys.Index())
            bubble.SceneObject.SetActive(i == currentTutGuy);
    }
}
