namespace Tamberlyn.Game;

/// <summary>The lobby's front screen: the Play button, the last world, the buttons of the windows and the player's nickname.</summary>
public sealed partial class MainMenu : Component
{
    public InputField nameInputField = null!;

    WorldInfoSave? lastWorld;

    public static MainMenu? Instance { get => field.OrNull(); private set; }

    /// <summary>Returns '\0', which rejects the keystroke, for a space.</summary>
    public static char ValidateEmptySpace(char typed) => typed == ' ' ? '\0' : typed;

    public void OnClickPlay()
    {
        if (BuildManager.Instance.isSingleBuild)
            BuildManager.Instance.LoadSingleBuildWorld();
        else
            WorldMenu.Instance.Open();
    }

    /// <summary>Offers to continue the most recently saved world. The saves are read on a worker.</summary>
    public async Task UpdateLastWorld()
    {
        if (BuildManager.Instance.isSingleBuild)
            return;
        var newest = await TaskProxy.Run(static () => WorldSaveUtil.GetInfFileNamesList(maxCount: 1));
        if (this.Exists())
            ShowLastWorld(newest.FirstOrDefault());
    }

    internal void ShowLastWorld(WorldInfoSave? world)
    {
        lastWorld = world;
        continueButton.SceneObject.SetActive(world is not null);
        if (world is null)
            return;
        lastWorldName.Value = world.name;
        lastWorldThumbnail.Show(world);
    }

    protected override void OnEnable()
    {
        nameInputField?.SetSilently(PlayerSaveUtil.GetPlayerNick());
        AnalyticsManager.LogEvent("open_main_menu");
    }

    void ContinueLastWorld() => WorldMenu.Instance.ContinueWorld(lastWorld!);

    void SetNickname(string text)
    {
        if (!string.IsNullOrWhiteSpace(text))
            PlayerSaveUtil.SetPlayerNick(text);
        nameInputField.SetSilently(PlayerSaveUtil.GetPlayerNick());
    }
}
