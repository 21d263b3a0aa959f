namespace Tamberlyn.Engine.Tests;

public sealed class AppTests : IDisposable
{
    readonly string folder = Directory.CreateTempSubdirectory("app").FullName;
    int frames;

    public void Dispose() => Directory.Delete(folder, recursive: true);

    [Fact]
    public void A_listener_can_refuse_to_quit()
    {
        var asked = 0;
        Run(() =>
        {
            App.QuitRequested += () => ++asked > 1;
            App.Quit();
            Assert.False(App.IsQuitting);
            FrameLoop.BeforeRender += App.Quit;
        });
        Assert.Equal(2, asked);
    }

    void Run(Action begin) => App.Run(new EngineOptions { Headless = true, DataFolder = folder }, () =>
    {
        FrameLoop.BeforeRender += () => frames++;
        begin();
    });
}
