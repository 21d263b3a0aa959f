/*
 * Checks how an application run starts, quits and reports its exit code, without a window. Tests
 * pass their setup to Run, which blocks until the application has quit, so assertions after it see
 * the final state. Each test uses its own temporary data folder, deleted in Dispose.
 */
namespace Tamberlyn.Engine.Tests.Platform;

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
            // Refuses the first request and accepts the second, which the next frame makes through
            // BeforeRender.
            App.QuitRequested += () => ++asked > 1;
            App.Quit();
            Assert.False(App.IsQuitting);
            FrameLoop.BeforeRender += App.Quit;
        });
        Assert.Equal(2, asked);
    }

    /// <summary>Writing to a closed terminal fails, and the game logs while it saves.</summary>
    [Fact]
    public void A_closed_console_does_not_end_what_logs()
    {
        var console = Console.Out;
        try
        {
            Console.SetOut(new ClosedWriter());
            Log.Info("unheard");
        }
        finally
        {
            // Console.Out belongs to the whole process, so it is restored even if logging throws.
            Console.SetOut(console);
        }
    }

    [Fact]
    public void A_second_copy_cannot_use_the_data_folder_until_the_first_has_ended()
    {
        Run(() =>
        {
            // The inner run starts while the outer one holds the folder, and the message must name
            // that folder.
            Assert.Contains(folder, Assert.Throws<StartupException>(() => Run(static () => { })).Message);
            App.Quit();
        });
        Run(App.Quit);
    }

    [Fact]
    public void The_exit_code_is_that_of_the_last_callback()
    {
        Assert.Equal(3, Run(() =>
        {
            // Set after Quit was called, so Run has to read the code once the callbacks are done.
            App.Quitting += static () => App.ExitCode = 3;
            App.Quit();
        }));
    }

    int Run(Action begin) => App.Run(new EngineOptions { Headless = true, DataFolder = folder }, () =>
    {
        FrameLoop.BeforeRender += () => frames++;
        begin();
    });

    sealed class ClosedWriter : StringWriter
    {
        public override void WriteLine(string? value) => throw new IOException("Input/output error");
    }
}
