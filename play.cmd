@dotnet run -c Release --project "%~dp0src\Game" -- %*
