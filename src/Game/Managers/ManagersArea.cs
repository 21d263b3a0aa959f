/*
 * Supplies start-up steps that GameManager collects from each area, sorts by Order and runs one
 * after another. Steps marked IsRequired: false, such as the launch counter, are logged and
 * skipped when they throw.
 */
namespace Tamberlyn.Game;

sealed class ManagersArea : GameArea
{
    /// <summary>
    /// The two LaunchCounter steps share one order value and run in the sequence written here,
    /// because OrderBy is a stable sort.
    /// </summary>
    public override IEnumerable<StartStep> StartSteps =>
    [
        new(StartOrder.Settings, "Settings", SettingFiles.Load),
        new(StartOrder.GameDataBase, "GameDataBase.Initialize", GameDataBase.Initialize),
        new(StartOrder.Locale, "LocalizationManager.InitCurrentLocale", LocalizationManager.InitCurrentLocale),
        new(StartOrder.LaunchCounter, "LaunchManager.AddLaunchAmount", LaunchManager.AddLaunchAmount, IsRequired: false),
        new(StartOrder.LaunchCounter, "LaunchManager.SetEnterTime", static () => LaunchManager.SetEnterTime(TimeManager.Now.UtcDateTime), IsRequired: false),
        new(StartOrder.FogKeyword, "SettingsManager.IsFogEnabled",
            static () => ShaderGlobals.SetKeyword("FOG_KEYWORD", SettingsManager.IsFogEnabled), IsRequired: false),
    ];

    public override void RegisterContent() => DatabaseAssets.Register();

    public override void RegisterDriveCommands()
    {
        DriveValues.Register("launches", static () => LaunchManager.GetLaunchAmount());
        DriveValues.Register("language", static () => LocalizationManager.GetCurrentLocale());
    }
}
