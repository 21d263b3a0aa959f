/*
 * Searches for hosted worlds, lists them and joins the chosen one. AddFindList resets the page and
 * starts a search, whose answers arrive in UpdateListViewFindWorld and are kept in
 * _cachedSessions. Typing a filter or changing the order only runs ApplyWorldFindFilter on that
 * cache, without a new search. Until an answer comes, RoutineUpdateSearchText animates the status
 * text. A click on a row goes to SelectSession, which asks for a password if needed and then
 * joins.
 */
using System.Collections;
using Tamberlyn.Session;

namespace Tamberlyn.Game;

/// <summary>The online page: the worlds that other players host, on this network or on a server.</summary>
public sealed partial class WorldMenu
{
    /// <summary>
    /// The first member is also the order in which the page starts, as _sortingOrder is not set
    /// before a sort button is pressed.
    /// </summary>
    public enum SortingOrder : byte { ByPlayerCountLowestToHighest, ByPlayerCountHighestToLowest, ByWorldNameAlphabetOrder, ByWorldNameReverseAlphabetOrder }

    const int MaxSessionEntries = 200;
    const int MaxServerAddressLength = 260;
    const int SearchSeconds = 5;

    readonly List<WorldFindEntry> sessionEntries = [];
    IReadOnlyList<SessionInfo> _cachedSessions = [];
    SortingOrder _sortingOrder;
    Routine? searchTextRoutine;
    ScrollView findScrollView = null!;
    SceneObject findStatus = null!;
    Text findPreviewText = null!;
    Button findCreateWorldButton = null!;
    InputField findWorldFilterInputField = null!;
    InputField serverAddressInputField = null!;
    Text hostAddressHint = null!;

    /// <summary>The sessions that can be joined and whose name contains the filter, in the given order. What doesn't fit comes from the longest lists.</summary>
    public static List<SessionInfo> FilterSessions(IEnumerable<SessionInfo?>? sessions, string filter, SortingOrder order)
    {
        // The limit applies after the filter but before the sort: of 500 matches, the first 200 as
        // received are sorted, and the others are left out even if they would sort higher.
        var result = (sessions ?? []).OfType<SessionInfo>()
            .Where(session => SessionLobby.IsListed(session) && session.Name.Contains(filter, StringComparison.CurrentCultureIgnoreCase))
            .Take(MaxSessionEntries)
            .OrderBy(static session => session.Name, StringComparer.CurrentCulture);
        // LINQ's sort is stable, so worlds with equal player counts stay in order of name. With A
        // 3, B 1 and C 3, lowest first gives B, A, C and highest first gives A, C, B.
        return order switch
        {
            SortingOrder.ByPlayerCountLowestToHighest => [.. result.OrderBy(static session => session.PlayerCount)],
            SortingOrder.ByPlayerCountHighestToLowest => [.. result.OrderByDescending(static session => session.PlayerCount)],
            SortingOrder.ByWorldNameAlphabetOrder => [.. result],
            _ => [.. result.Reverse()],
        };
    }

    internal void ShowSampleSessions(IReadOnlyList<SessionInfo> sessions)
    {
        ShowPage(ActiveMenuEnum.FindList);
        UpdateListViewFindWorld(sessions);
    }

    void BuildOnlinePage()
    {
        var page = AddPage(ActiveMenuEnum.FindList);
        var tools = Ui.Row(page, spacing: 8).Transform;
        findWorldFilterInputField = Ui.Input(tools).Named("Filter");
        ((Text)findWorldFilterInputField.Placeholder!).Localize(static texts => texts.search);
        findWorldFilterInputField.OnValueChanged.AddListener(_ => ApplyWorldFindFilter());
        AddSortButton(tools, "SortByName", static texts => texts.nameWorld, SetNameSorting);
        AddSortButton(tools, "SortByPlayers", static texts => texts.players, SetCountSorting);

        findScrollView = Ui.ScrollList(page);
        findStatus = Ui.Rect(page, "Status").Stretch().SceneObject;
        findPreviewText = Ui.Label(findStatus.Transform, size: Theme.Current.headingSize, color: Theme.Current.textMuted, alignment: TextAnchor.MiddleCenter);
        findPreviewText.Rect.Pin(new(0.5f), new(0, 60), new(1000, 60));
        findCreateWorldButton = GameUi.Button(findStatus.Transform, "CreateWorld", static texts => texts.createNewWorld, ShowNewWorldMenu, ButtonKind.Primary);
        findCreateWorldButton.Rect.Pin(new(0.5f), new(0, -30), new(380, 76));

        var server = Ui.Row(page).Transform;
        Ui.Icon(server, "globe");
        Ui.Label(server).Localize(static texts => texts.serverAddress).Wrap = false;
        serverAddressInputField = Ui.Input(server, onEndEdit: OnAddressEdited).Named("ServerAddress");
        serverAddressInputField.OnSubmit.AddListener(text => FindAt(text.Trim(), isSubmitted: true));
        serverAddressInputField.CharacterLimit = MaxServerAddressLength;
        serverAddressInputField.SelectsAllOnClick = true;
        ((Text)serverAddressInputField.Placeholder!).Localize(static texts => texts.serverAddressEmpty);
        hostAddressHint = Ui.Hint(page);
    }

    static void AddSortButton(Transform parent, string name, TextSource caption, Action onClick)
    {
        var button = GameUi.Button(parent, name, caption, onClick);
        button.Rect.SetLayoutSize(width: 230);
        button.AddIcon(Theme.Current.Sprite("swap"), 36);
    }

    /// <param name="reportsAddress">Whether the player has just entered the address, and so is told if it doesn't answer.</param>
    async Task AddFindList(bool reportsAddress = false)
    {
        serverAddressInputField.SetSilently(NetworkSettings.JoinAddress);
        HostAddressHint.Show(hostAddressHint, NetworkSettings.Instance.Server is null ? ServerAddress.DefaultPort : null);
        // Otherwise, typing in the filter during the search would bring back the results of the
        // previous one.
        _cachedSessions = [];
        findScrollView.Hide();
        findStatus.SetActive(true);
        findCreateWorldButton.Hide();
        StopRoutine(searchTextRoutine);
        // The local copy identifies this search. A newer call replaces the field while this one is
        // awaiting, and the comparison below then keeps the older search from ending the newer
        // one's status display.
        var routine = searchTextRoutine = StartRoutine(RoutineUpdateSearchText());
        if (!await SessionLobby.FindWorld(UpdateListViewFindWorld, NetworkSettings.JoinAddress, reportsAddress) && routine == searchTextRoutine)
            UpdateListViewFindWorld(_cachedSessions);
    }

    /// <summary>
    /// Runs 5 * 4 = 20 steps of a quarter of a second, five seconds in all, with one, two and three
    /// dots in turn. Then it shows the cached list or the not-found text.
    /// </summary>
    IEnumerator RoutineUpdateSearchText()
    {
        for (var step = 0; step < SearchSeconds * 4; step++)
        {
            var dots = new string('.', step % 3 + 1);
            findPreviewText.Localize(texts => texts.searchingWorld + dots);
            yield return Wait.UnscaledSeconds(0.25f);
        }
        // On a local network, nobody answers when there is no world. Later answers still fill the list.
        ApplyWorldFindFilter();
    }

    /// <summary>Also called after <see cref="FindAt"/> when the player pressed Enter.</summary>
    void OnAddressEdited(string text)
    {
        // After Enter, FindAt has already stored the same address, so this comparison prevents a
        // second search. Leaving the field unchanged starts none either.
        if (text.Trim() != NetworkSettings.JoinAddress)
            FindAt(text.Trim(), isSubmitted: false);
    }

    void FindAt(string address, bool isSubmitted)
    {
        // Stored even while the menu is inactive; the next AddFindList then uses it.
        NetworkSettings.JoinAddress = address;
        if (SceneObject.ActiveInHierarchy)
            AddFindList(reportsAddress: isSubmitted).Forget();
    }

    void UpdateListViewFindWorld(IReadOnlyList<SessionInfo> sessions)
    {
        // The answer may arrive after the menu was destroyed.
        if (!this.Exists())
            return;
        _cachedSessions = sessions;
        // Stopped first, or its next step would write the searching text over the result.
        StopRoutine(searchTextRoutine);
        ApplyWorldFindFilter();
    }

    void SetCountSorting() => SetSorting(SortingOrder.ByPlayerCountHighestToLowest, SortingOrder.ByPlayerCountLowestToHighest);

    void SetNameSorting() => SetSorting(SortingOrder.ByWorldNameAlphabetOrder, SortingOrder.ByWorldNameReverseAlphabetOrder);

    void SetSorting(SortingOrder first, SortingOrder second)
    {
        // The first press on a button selects its first order and further presses alternate. For
        // players that is highest, lowest, highest; coming from a name order, it starts with
        // highest again.
        _sortingOrder = _sortingOrder == first ? second : first;
        ApplyWorldFindFilter();
    }

    /// <summary>Entries are reused, so that an update does not interrupt a click or reset the scroll position.</summary>
    void ApplyWorldFindFilter()
    {
        var sessions = FilterSessions(_cachedSessions, findWorldFilterInputField.Text, _sortingOrder);
        // The number of rows only grows. With five rows and three sessions, the last two get null
        // below and hide, ready for a longer list.
        while (sessionEntries.Count < sessions.Count)
            sessionEntries.Add(new WorldFindEntry(findScrollView.Content, $"Join{sessionEntries.Count + 1}", SelectSession));
        foreach (var (index, entry) in sessionEntries.Index())
            entry.Init(sessions.ElementAtOrDefault(index));
        findScrollView.SceneObject.SetActive(sessions.Count > 0);
        findStatus.SetActive(sessions.Count == 0);
        findPreviewText.Localize(static texts => texts.notFoundWorld);
        findCreateWorldButton.Show();
    }

    /// <summary>Only the host can check the password; a wrong one comes back as a failed join.</summary>
    void SelectSession(SessionInfo session)
    {
        // A session with a Server of its own skips the connection check; the others need it to
        // pass.
        if (session.Server is null && !CheckConnection())
            return;
        if (session.HasPassword)
            passwordDialog.ShowDialog(CreateFindWorld);
        else
            CreateFindWorld("");

        // Both ways, with and without a password, end here. The join runs in the callback given to
        // the ad call, not directly after the click.
        void CreateFindWorld(string password) => AdsManager.ShowWorldMenuInterstitial("interstitial_find_world", "FindWorld", () =>
        {
            LoadingMenu.Existing.OrNull()?.Show();
            // The host of a shared world can change before the player comes back.
            SessionLobby.JoinGame(session.Name, password, session.Server, session is { Server: null, AllowsHostMigration: true } ? null : session.ServerId);
        });
    }
}
