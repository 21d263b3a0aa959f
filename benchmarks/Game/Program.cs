using BenchmarkDotNet.Running;
using Tamberlyn.Game.Benchmarks;

// benchmarks/README.md describes the scenarios.
if (args is ["server", ..])
    OfficialServerReport.Run(args[1..]);
else if (args is ["play", ..])
    PlayReport.Run(args[1..]);
else if (args is ["busy", ..])
    BusyReport.Run(args[1..]);
else if (args is ["join", ..])
    JoinReport.Run();
else if (args is ["simulation", ..])
    SimulationReport.Run();
else if (args is ["hud", ..])
    HudReport.Run();
else if (args is ["creatures", ..])
    CreatureReport.Run();
else if (args is ["villagers", ..])
    VillagerReport.Run();
else if (args is ["nights", ..])
    NightReport.Run(args[1..]);
else if (args is ["saves", ..])
    SaveReport.Run();
else if (args is ["walk", ..])
    WorldWalk.Run();
else if (args is ["weather", ..])
    WeatherReport.Run(hasDriver: args is [_, "window"]);
else if (args is ["builder", ..])
    BuilderReport.Run(hasDriver: args is [_, "window"]);
else if (args is ["buildings", ..])
    BuildingReport.Run(hasDriver: args is [_, "window"]);
else if (args is ["balance", ..])
    BalanceReport.Run();
else if (args is ["drops", ..])
    DropReport.Run();
else if (args is ["sound", ..])
    SoundReport.Run(args[1..]);
else if (args is ["meshing", ..])
    MeshingReport.Run();
else if (args is ["movement", ..])
    MovementReport.Run();
else
    BenchmarkSwitcher.FromAssembly(typeof(WorldWalk).Assembly).Run(args);
