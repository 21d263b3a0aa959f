global using System.Numerics;
global using Tamberlyn.Common;
global using Tamberlyn.Engine;
