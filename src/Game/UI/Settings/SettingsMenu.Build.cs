/*
 * Build creates the frame, the tabs, one scroll list per tab and the footer with Cancel and Save.
 * The page builders fill the lists with the row helpers, which bind controls to the working copy
 * and add refreshers that later show its values. The controls therefore hold no real values until
 * RefreshControls has run. Tabs and pages are matched by index alone.
 */
namespace Tamberlyn.Game;

public sealed partial class SettingsMenu
{
    /// <summary>
    /// The cast drops any fraction, so the slider never goes beyond the radius that ChunkSphere
    /// allows.
    /// </summary>
    public const int MaxViewDistance = (int)ChunkSphere.MaxRadius;

    /// <summary>
    /// Turns a transparency step into a percentage: step 1 shows 33%, step 2 shows 67% and step 3
    /// shows 100%.
    /// </summary>
    const float PercentPerTransparencyStep = 33.33333f;

    static readonly Vector2 size = new(1240, 910);

    /// <summary>
    /// Parallel to settingsPanel: the same index gives a tab and its page.
    /// </summary>
    public Toggle[] settingsToggle = [];
    public SceneObject[] settingsPanel = [];

    static bool HasVibration => !PlatformUtil.IsPC;

    /// <summary>Builds the window, closed.</summary>
    public static SettingsMenu Build(Transform parent)
    {
        // The frame needs its handlers before the component on its root exists. The lambdas read
        // this variable only when they are called, by which time it is set; passing menu.Close
        // itself would use the null.
        SettingsMenu menu = null!;
        var frame = new MenuFrame(parent, nameof(SettingsMenu), static texts => texts.settings, size, () => menu.Close(), () => menu.OnBackPressed());
        menu = frame.Root.Add<SettingsMenu>();
        menu.settingsToggle = MenuFrame.AddTabs(frame.Header, menu.SelectCategory,
            ("Video", static texts => texts.video), ("Audio", static texts => texts.audio), ("Control", static texts => texts.control),
            ("Support", static texts => texts.support), ("Account", static texts => texts.account));
        foreach (var tab in menu.settingsToggle)
            tab.Rect.Stretch(height: 0);
        // The last tab must stay Account, since the mark points to the Achievements button there,
        // which has the same condition.
        AttentionMark.AddTo(menu.settingsToggle[^1].SceneObject, static () => SocialManager.HasWaitingReward);
        // Must keep the order of the tabs above, or a tab would open the wrong page.
        Action<Transform>[] pages = [menu.BuildVideo, menu.BuildAudio, menu.BuildControl, menu.BuildSupport, menu.BuildAccount];
        // The builders run here, one after the other, so the refreshers are also added in page
        // order.
        menu.settingsPanel = Array.ConvertAll(pages, build =>
        {
            var list = Ui.ScrollList(frame.Content, spacing: 4);
            build(list.Content);
            return list.SceneObject;
        });
        var footer = Ui.Row(frame.Content);
        footer.Rect.Stretch(height: 0);
        footer.ChildAlignment = TextAnchor.MiddleRight;
        GameUi.Button(footer.Transform, "CancelSettings", static texts => texts.cancel, menu.Close).Rect.SetLayoutSize(width: 240);
        GameUi.Button(footer.Transform, "SaveSettings", static texts => texts.save, menu.Save, ButtonKind.Primary).Rect.SetLayoutSize(width: 320);
        return menu;
    }

    static string FormatNumber(float value) => $"{value}";

    void BuildVideo(Transform page)
    {
        // The position of an option is the stored value: low is 0, medium 1 and high 2. Reordering
        // the texts would change the meaning of saved settings.
        AddChoice(page, "Quality", static texts => texts.quality, SettingsManager.quality,
            static texts => [texts.low, texts.medium, texts.high], LoverQuality, HigherQuality);
        AddChoice(page, "CameraView", static texts => texts.cameraView, SettingsManager.cameraView,
            static texts => [texts.firstPersonView, texts.thirdPersonView], PrevCamera, NextCamera);
        AddSlider(page, "ViewDistance", static texts => texts.viewDistance, SettingsManager.viewDistance, 2, MaxViewDistance, FormatNumber).WholeNumbers = true;
        AddSlider(page, "ViewAngle", static texts => texts.viewAngle, SettingsManager.viewAngle, 40, 100, FormatNumber).WholeNumbers = true;
        AddSwitch(page, "Shadows", static texts => texts.shadows, SettingsManager.shadows);
        var cloudShadows = AddSwitch(page, "CloudShadows", static texts => texts.cloudShadows, SettingsManager.cloudShadows);
        // Cloud shadows can be switched only while shadows are on. The stored value is left as it
        // is, so it is still there when shadows come back.
        refreshers.Add(() => cloudShadows.Interactable = currentSettings.isShadowsEnabled);
        AddSwitch(page, "Fog", static texts => texts.fog, SettingsManager.fog);
        AddSwitch(page, "PostProcess", static texts => texts.postProcess, SettingsManager.postProcess);
        AddSwitch(page, "Fps", static texts => texts.fps, SettingsManager.fps);
        // The rows below exist only in design builds. A row for all players has to be added above
        // this check.
        if (!Config.DesignBuild)
            return;
        AddSwitch(page, "Orthographic", static texts => texts.orthographicView, SettingsManager.orthographic);
        AddSlider(page, "OrthographicSize", static texts => texts.orthographicSize, SettingsManager.orthographicSize, 1, 100, FormatNumber).WholeNumbers = true;
    }

    void BuildAudio(Transform page)
    {
        AddSlider(page, "Music", static texts => texts.music, SettingsManager.musicVolume, 0, 1, StringUtil.GetWholeNumber);
        AddSlider(page, "Sound", static texts => texts.sound, SettingsManager.soundVolume, 0, 1, StringUtil.GetWholeNumber);
        AddSlider(page, "Ambient", static texts => texts.ambient, SettingsManager.ambientVolume, 0, 1, StringUtil.GetWholeNumber);
        AddSlider(page, "Microphone", static texts => texts.microphone, SettingsManager.microVolume, 0, 1, StringUtil.GetWholeNumber);
    }

    void BuildControl(Transform page)
    {
        // The lower bound of 0.05 keeps the slider from setting a sensitivity of zero, at which
        // looking around would stop.
        AddSlider(page, "SensitivityX", static texts => texts.sensitivityX, SettingsManager.sensitivityX, 0.05f, 1, StringUtil.GetWholeNumber);
        AddSlider(page, "SensitivityY", static texts => texts.sensitivityY, SettingsManager.sensitivityY, 0.05f, 1, StringUtil.GetWholeNumber);
        AddSwitch(page, "InvertX", static texts => texts.invertX, SettingsManager.invertX);
        AddSwitch(page, "InvertY", static texts => texts.invertY, SettingsManager.invertY);
        AddSwitch(page, "AutoJump", static texts => texts.autoJump, SettingsManager.autoJump);
        AddSwitch(page, "AutoAttack", static texts => texts.autoAttack, SettingsManager.autoAttack);
        AddHeading(page, static texts => texts.touchScreen);
        // With only two options, previous and next come to the same thing, so both arrows call one
        // method.
        AddChoice(page, "ControlsType", static texts => texts.controlsType, SettingsManager.controlsType,
            static texts => [texts.joystickControl, texts.buttonsControl], ChangeControlsType, ChangeControlsType);
        AddChoice(page, "ControlsSize", static texts => texts.controlsSize, SettingsManager.controlsSize,
            static texts => [texts.littleSize, texts.mediumSize, texts.bigSize], () => ChangeControlsSize(-1), () => ChangeControlsSize(1));
        // The setting is an int but a slider works with floats, so this row passes its own getter
        // and setter. Rounding matters on the way back: 1.9999 becomes 2, where a plain cast would
        // give 1.
        AddSlider(page, "ControlsTransparency", static texts => texts.controlsTransparency,
            () => currentSettings.controlsTransparencyValue, value => currentSettings.controlsTransparencyValue = (int)MathF.Round(value),
            0, JoystickView.MaxTransparency, static value => $"{MathF.Round(value * PercentPerTransparencyStep)}%").WholeNumbers = true;
        AddSwitch(page, "Crosshair", static texts => texts.crosshair, SettingsManager.crosshairToggle);
        // PCs get no vibration row; the setting itself stays in the working copy.
        if (HasVibration)
            AddSwitch(page, "Vibration", static texts => texts.vibration, SettingsManager.vibration);
    }

    void BuildSupport(Transform page)
    {
        AddLink(page, "UserAgreement", static texts => texts.userAgreement, SettingsManager.UserAgreementLink);
        AddLink(page, "PrivacyPolicy", static texts => texts.privacyPolicy, SettingsManager.PrivacyPolicyLink);
        AddAction(page, "Consent", static texts => texts.consentPolicy, "check", static () => AdsSdkManager.ShowConsentDialog().Forget());
        AddLink(page, "Licenses", static texts => texts.licenses, SettingsManager.LicensesLink);
        AddLink(page, "OfficialSite", static texts => texts.officialSite, SettingsManager.SiteLink);
        // Networks without a configured link are left out, along with their reward.
        foreach (var network in Enum.GetValues<SocialNetwork>().Where(static network => SettingsManager.GetSocialLink(network).Length > 0))
        {
            // Changes only the caption and the object name. The reward key is still made from the
            // enum member, so claimed rewards stay claimed.
            var name = network switch { SocialNetwork.Twitter => "X", _ => $"{network}" };
            var button = AddAction(page, name, _ => name, "people", () => OpenSocialPage(network));
            var badge = CurrencyViewEntry.Build(button.Transform.Parent!);
            badge.SetData(new Currency(CurrencyType.Gold, SocialRewardGold));
            // The badge is created after the button and would stand to its right. Taking over the
            // button's index moves it in front and pushes the button one place on.
            badge.Transform.SiblingIndex = button.Transform.SiblingIndex;
            // Once the reward is claimed, only the badge goes; the button continues to open the
            // page.
            refreshers.Add(() => badge.SceneObject.SetActive(IsSocialRewardAvailable(network)));
        }
    }

    void BuildAccount(Transform page)
    {
        AddLanguageChoice(page);
        AddAction(page, "SignIn", static texts => texts.signInPlayGames, "person", static () => SocialManager.Authenticate().Forget());
        AttentionMark.AddTo(AddAction(page, "Achievements", static texts => texts.achievements, "star", SocialManager.ShowAchievementsView).SceneObject,
            static () => SocialManager.HasWaitingReward);
        AddAction(page, "Leaderboard", static texts => texts.leaderboard, "people", SocialManager.ShowLeaderBoardView);
        // Sharing needs a site link and rating needs a review address; without them the rows are
        // not built.
        if (SettingsManager.SiteLink.Length > 0)
            AddAction(page, "Share", static texts => texts.share, "copy", Share);
        if (Config.Instance.reviewUrl.Length > 0)
            AddAction(page, "Rate", static texts => texts.rate, "star", Rate);
        AddAction(page, "ResetProgress", static texts => texts.resetProgress, "trash", ResetProgressDialog, ButtonKind.Danger);
    }

    void AddLanguageChoice(Transform page)
    {
        // The two lists are parallel. Each offered code must occur in codes, because a missing one
        // gives index -1 and the lookup of its name throws.
        var (codes, names) = (LocalizationManager.GetLocaleCodes(), LocalizationManager.GetLocaleList());
        var offered = LocalizationManager.GetSelectorCodes();
        // The index counts the offered languages, not all codes, so it must be looked up in the
        // same list that filled the dropdown.
        var dropdown = Ui.Dropdown(AddRow(page, static texts => texts.language), offered.Select(code => names[codes.IndexOf(code)]),
            onChange: index => currentSettings.locale = offered[index]).Named("Language");
        // A locale that is not offered gives -1, which is raised to 0, so the first language is
        // displayed. The refresher does not write to the working copy, so the locale itself stays.
        refreshers.Add(() => dropdown.SetSilently(Math.Max(offered.IndexOf(currentSettings.locale), 0)));
    }
}
