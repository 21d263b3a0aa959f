@where /q dotnet || (echo The .NET 10 SDK is missing: https://dotnet.microsoft.com/download & pause & exit /b 1)
@dotnet run -c Release --project "%~dp0src\Game" -- %*
