using BenchmarkDotNet.Running;
using Tamberlyn.Game.Benchmarks;

// dotnet run -c Release --project benchmarks/Game -- --filter '*Light*'
// dotnet run -c Release --project benchmarks/Game -- walk        loads a world, walks through it and tells how long things took
// dotnet run -c Release --project benchmarks/Game -- meshing     meshes a generated world with every preset and reports the cost per chunk
// dotnet run -c Release --project benchmarks/Game -- movement    moves a player and searches ways in a generated world
// dotnet run -c Release --project benchmarks/Game -- play        plays the real game and tells what players feel; needs a screen
// dotnet run -c Release --project benchmarks/Game -- simulation  measures frames during a dam break and a chain of explosions
// dotnet run -c Release --project benchmarks/Game -- saves       saves and loads a world with 200,000 changed blocks
// dotnet run -c Release --project benchmarks/Game -- join        joins a host with 200,000 changed blocks and waits for its edits
// dotnet run -c Release --project benchmarks/Game -- server      fills the official server with load clients and reports its cost
if (args is ["server", ..])
    OfficialServerReport.Run(args[1..]);
else if (args is ["play", ..])
    PlayReport.Run(args[1..]);
else if (args is ["join", ..])
    JoinReport.Run();
else if (args is ["simulation", ..])
    SimulationReport.Run();
else if (args is ["saves", ..])
    SaveReport.Run();
else if (args is ["walk", ..])
    WorldWalk.Run();
else if (args is ["weather", ..])
    WeatherReport.Run(hasDriver: args is [_, "window"]);
else if (args is ["sound", ..])
    SoundReport.Run();
else if (args is ["meshing", ..])
    MeshingReport.Run();
else if (args is ["movement", ..])
    MovementReport.Run();
else
    BenchmarkSwitcher.FromAssembly(typeof(WorldWalk).Assembly).Run(args);
