/*
 * Registers the general dialogs as named screen samples and sets up the UI services at start. Each
 * sample opens its dialog with made-up text when its function is called, and those that need a
 * parent use the canvas passed to them. Initialize also routes failed attempts to open a page to a
 * dialog showing the address.
 */
namespace Tamberlyn.Game;

sealed class UiArea : GameArea
{
    const string SampleTitle = "Old Harbor";
    const string SampleMessage = "This world was last played three weeks ago. It has 2 villages, 14 chests and a lighthouse that is still under construction.";

    public override IEnumerable<ScreenSample> Screens =>
    [
        new("loading", static _ => OpenLoading()),
        new("message", static _ => DialogView.ShowDialog(SampleTitle, SampleMessage)),
        new("yes-no", static _ => YesNoDialogView.ShowDialog(SampleTitle, SampleMessage)),
        new("no-connection", static _ => ConnectionDialog.Show()),
        new("consent", static canvas => ConsentDialog.Show(canvas, static isAgreed => Log.Info($"Chosen: {isAgreed}"))),
        new("terms", static canvas => TermOfUseDialog.Build(canvas, static () => Log.Info("Chosen: agree"))),
        new("exit", static canvas => ExitDialog.Build(canvas).rootDialog.SetActive(true)),
        new("wait", static _ => WaitViewManager.Show()),
    ];

    public override void Initialize()
    {
        UiServices.Create();
        FpsCounter.Create();
        // The address must be absolute, or the Uri constructor throws. A file address is shown as
        // a plain local path, others unchanged.
        WebUtil.OpenFailed += ShowAddress;
    }

    /// <summary>Without a browser, the player can still read where the page is.</summary>
    static void ShowAddress(string url) => DialogView.ShowDialog(LocalizationManager.GetLocalizeData().noBrowser, new Uri(url) is { IsFile: true } file ? file.LocalPath : url);

    static void OpenLoading()
    {
        var menu = LoadingMenu.Build();
        menu.SetLoadingView();
        menu.ShowLoadingSlider(SampleTitle, 0.6f);
    }
}
