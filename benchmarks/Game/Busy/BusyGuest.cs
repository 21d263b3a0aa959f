using Tamberlyn.Engine;

namespace Tamberlyn.Game.Benchmarks;

/// <summary>Another player: a real headless game in a process of its own, which walks around the village, jumps, builds and chats.</summary>
sealed class BusyGuest : IDisposable
{
    /// <summary>Guests return to the village after this many rounds, because they walk at random.</summary>
    const int RoundsUntilReturn = 12;

    const int JoinMilliseconds = 10_000;

    readonly ChildGame game;
    readonly Task play;
    volatile bool isStopping;

    /// <summary>Joins in the background. <see cref="Dispose"/> ends the process.</summary>
    public BusyGuest(string worldName, Vector3Int village, int number)
    {
        game = new ChildGame(["--join", worldName], dataFolder: Folder = ChildGame.CreateDataFolder(hasLowGraphics: true));
        play = Task.Factory.StartNew(() => Play(worldName, village, new Random(number)), TaskCreationOptions.LongRunning);
    }

    public bool IsPlaying { get; private set; }

    string Folder { get; }

    /// <summary>Throws if the guest has failed.</summary>
    public void Check()
    {
        if (play.IsFaulted)
            play.GetAwaiter().GetResult();
    }

    public TimeSpan GetProcessorTime()
    {
        game.Process.Refresh();
        return game.Process.TotalProcessorTime;
    }

    public void Dispose()
    {
        isStopping = true;
        game.Dispose();
        play.Wait();
        Directory.Delete(Folder, recursive: true);
    }

    void Play(string worldName, Vector3Int village, Random random)
    {
        try
        {
            Join(worldName);
            IsPlaying = true;
            for (var round = 0; ; round++)
            {
                if (round % RoundsUntilReturn == 0)
                    game.Drive($"teleport {village.X + random.Next(-12, 13)} {village.Y + 1} {village.Z + random.Next(-12, 13)}");
                game.Drive($"look {random.Next(-500, 500)} 0 0.5");
                game.Drive("key W 2");
                game.Drive("key Space");
                game.Drive($"set-block ~2 ~2 ~ {(round % 2 == 0 ? "plankOak" : "air")}");
                if (round % RoundsUntilReturn == 1)
                    game.Drive("say \"Hello\"");
            }
        }
        catch (InvalidOperationException) when (isStopping)
        {
        }
    }

    /// <summary>Waits for the world. Nine starts at once can overload the machine so much that a join fails and leads to the lobby; it is repeated then.</summary>
    void Join(string worldName)
    {
        while (!game.Drive("print world").EndsWith("ready"))
        {
            if (game.Drive("print scene").EndsWith(SceneUtil.LobbyScene))
            {
                game.Drive($"join {worldName}");
                Thread.Sleep(JoinMilliseconds);
            }
            Thread.Sleep(500);
        }
    }
}
