/*
 * Shows the players from getPlayers in a window whose rows are deleted and built anew at each
 * change. Build makes the window once and leaves it hidden; showing it subscribes Refresh to the
 * social manager's Changed event, selects a tab and fills it. While the window is open, OnFrame
 * also compares the number of players present, so that someone joining or leaving triggers a
 * Refresh too. The rows share one context dropdown.
 */
namespace Tamberlyn.Game;

/// <summary>Lists the players in the session on four tabs: strangers, friends, friend requests and blocked players.</summary>
public sealed class FriendsMenu : Component
{
    /// <summary>
    /// The order matters: RequestsTab is a position in this array, and Refresh pairs it with
    /// toggles. The flags are tested separately, so a blocked player whose request is still open is
    /// counted under both RequestsTab and BlockedTab.
    /// </summary>
    static readonly Tab[] Tabs =
    [
        new("PlayersTab", static texts => texts.playersList, static player => player.IsStranger),
        new("FriendsTab", static texts => texts.friendsList, static player => player.IsFriend),
        new("RequestsTab", static texts => texts.requestsList, static player => player.IsCandidate),
        new("BlockedTab", static texts => texts.blockedList, static player => player.IsBlocked),
    ];

    /// <summary>The index in <see cref="Tabs"/>.</summary>
    const int RequestsTab = 2;

    Toggle[] toggles = [];
    ScrollView list = null!;
    Text emptyHint = null!;
    ContextDropdown contextDropdown = null!;
    ClickCatcher dropdownCatcher = null!;
    Func<IEnumerable<PlayerSummary>> getPlayers = null!;
    int shownPlayerCount;

    /// <summary>
    /// Only compared with shownPlayerCount, not displayed, so it may include the local player.
    /// </summary>
    static int PresentCount => PlayerEntity.All.Count + BotsSystem.activeControllers.Count(static bot => bot.HasIdentity);

    sealed record Tab(string Name, TextSource Caption, Func<PlayerSummary, bool> Includes);

    /// <summary>Builds the window, closed.</summary>
    public static FriendsMenu Build(Transform parent, Func<IEnumerable<PlayerSummary>> getPlayers)
    {
        var backdrop = Ui.Backdrop(parent).Named(nameof(FriendsMenu));
        // Hidden before the component is added, because OnEnable reads toggles and getPlayers,
        // which are set further down.
        backdrop.Hide();
        var menu = backdrop.SceneObject.Add<FriendsMenu>();
        menu.getPlayers = getPlayers;
        var content = GameUi.Window(backdrop.Transform, static texts => texts.friends, 900, 760, onClose: menu.Hide).Content.Transform;
        menu.BuildTabs(content);
        menu.list = Ui.ScrollList(content, name: "PlayerList");
        menu.emptyHint = GameUi.Hint(menu.list.Transform, static texts => texts.nobodyHere);
        menu.emptyHint.Alignment = TextAnchor.MiddleCenter;
        var footer = Ui.Row(content);
        footer.Rect.Stretch(height: 0);
        GameUi.Hint(footer.Transform, static texts => texts.friendsHint).Rect.Stretch(height: 0);
        GameUi.Button(footer.Transform, "ClearLists", static texts => texts.clearLists, static () => Clear().Forget(), ButtonKind.Danger).Rect.SetLayoutSize(width: 220);
        // The lambda reads contextDropdown at the click, so it can be created before the dropdown;
        // the BackHandler below binds to the dropdown at once and needs it to exist.
        menu.dropdownCatcher = ClickCatcher.Build(backdrop.Transform, () => menu.contextDropdown.HideDD());
        menu.contextDropdown = ContextDropdown.Build(backdrop.Transform);
        menu.contextDropdown.SceneObject.Add<BackHandler>().OnBack = menu.contextDropdown.HideDD;
        return menu;
    }

    /// <summary>Rebuilds the rows of the selected tab and the player counts of all tabs.</summary>
    public void Refresh()
    {
        shownPlayerCount = PresentCount;
        // The open entries belong to a row that the next step deletes.
        contextDropdown.HideDD();
        TransformUtil.DeleteAllChild(list.Content);
        var players = getPlayers().ToArray();
        foreach (var (tab, toggle) in Tabs.Zip(toggles))
        {
            // Evaluated for each tab because the captions show the counts; rows are built only for
            // the tab that is on.
            var members = players.Where(tab.Includes).ToArray();
            toggle.Caption().Localize(texts => members.Length == 0 ? tab.Caption(texts) : $"{tab.Caption(texts)} ({members.Length})");
            if (!toggle.IsOn)
                continue;
            emptyHint.SceneObject.SetActive(members.Length == 0);
            foreach (var player in members)
                PlayerEntry.Build(list.Content, player, this, contextDropdown);
        }
    }

    protected override void OnEnable()
    {
        PlayerSocialManager.Existing?.Changed += Refresh;
        // Selected before Refresh, which builds rows only for the toggle that is on. A waiting
        // request brings up its tab; otherwise the strangers come first.
        toggles[getPlayers().Any(static player => player.IsWaiting) ? RequestsTab : 0].SetSilently(true);
        Refresh();
    }

    protected override void OnDisable() => PlayerSocialManager.Existing?.Changed -= Refresh;

    protected override void OnFrame()
    {
        if (PresentCount != shownPlayerCount)
            Refresh();
        // The catcher is active only along with the dropdown, so that it does not take clicks
        // meant for the rows.
        dropdownCatcher.SceneObject.SetActive(contextDropdown.SceneObject.ActiveSelf);
    }

    static async Task Clear()
    {
        var texts = LocalizationManager.GetLocalizeData();
        if (await YesNoDialogView.ShowDialog(texts.clearLists, texts.clearListsQuestion))
            PlayerSocialManager.Instance.ClearAll();
    }

    void BuildTabs(Transform parent)
    {
        var row = Ui.Row(parent, spacing: 6);
        row.Rect.Stretch(height: 0);
        var group = row.SceneObject.Add<ToggleGroup>();
        toggles = Array.ConvertAll(Tabs, tab => Ui.Tab(row.Transform, "", group, onChange: OnTabChanged).Named(tab.Name));
        foreach (var toggle in toggles)
            toggle.Rect.Stretch(height: 0);
    }

    void OnTabChanged(bool isOn)
    {
        // A tab switch also concerns the toggle that goes off; only the one that goes on needs the
        // rebuild.
        if (isOn)
            Refresh();
    }
}
