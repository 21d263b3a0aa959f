@dotnet test "%~dp0Tamberlyn.slnx" --nologo %*
