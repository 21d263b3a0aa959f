/*
 * Builds the lobby's feature windows under WindowRoot and connects them to what opens them: a main
 * menu button, a product chosen in the pager or a click on the chest. Build calls these methods
 * after it has set the scene, stage, main menu and window root that they read. Their order there
 * is also the order of the buttons, because AddButton appends.
 */
namespace Tamberlyn.Game;

/// <summary>The lobby's character menu, market, lucky box, structure list and settings.</summary>
public sealed partial class LobbySceneUiService
{
    void InitCharacter()
    {
        var menu = CharacterMenu.Build(WindowRoot);
        scene.characterMenu = AddWindow(menu.SceneObject);
        OnClickShowInterstitial.AddTo(MainMenu.AddButton("Character", "person", static texts => texts.character, menu.Show), "interstitial_character", "MainMenu");
        // No button opens this one here, but it is registered so that the main menu gives way to
        // it too.
        AddWindow(NicknameDialog.Build(WindowRoot).SceneObject);
    }

    void InitMarket()
    {
        var menu = MarketMenu.Build(WindowRoot);
        scene.marketMenu = AddWindow(menu.SceneObject);
        MainMenu.AddButton("Market", "cart", static texts => texts.market, menu.Show);
        MainMenu.Pager.ProductChosen += product =>
        {
            menu.Show();
            menu.OpenItemMenu(product);
        };
    }

    void InitLuckyBlock()
    {
        var menu = LuckyBlockMenu.Build(WindowRoot);
        AddWindow(menu.SceneObject);
        var chest = ChestEntity.Build(Stage.ChestAnchor);
        GroundShadow.BuildSpot(Stage.ChestAnchor, new(1.7f));
        chest.onClickEvent += menu.Show;
        var area = MainMenu.AddStageArea("Chest", Stage.ChestAnchor, new Vector2(1.2f, 1.1f));
        // The area only forwards the click to the chest; the window is subscribed to the chest's
        // own event.
        area.SceneObject.Add<Button>().OnClick.AddListener(chest.OnClick);
    }

    void InitEditor()
    {
        var menu = ConstructorMenu.Build(WindowRoot);
        AddWindow(menu.SceneObject);
        MainMenu.AddButton("Editor", "hammer", static texts => texts.editor, menu.Show);
    }

    void InitSettings()
    {
        var menu = SettingsMenu.Build(WindowRoot);
        scene.settingsMenu = AddWindow(menu.SceneObject);
        AttentionMark.AddTo(MainMenu.AddButton("Settings", "gear", static texts => texts.settings, menu.Show).SceneObject, static () => SocialManager.HasWaitingReward);
    }
}
