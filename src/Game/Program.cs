using Tamberlyn.Engine;

return App.Run(new EngineOptions { Name = "Tamberlyn" }, () => { });
